#pragma once

#include "content/field/FieldForms.h"

// The light in which the home screen shows its place: the sun is low and stands behind all that is seen.
namespace solvane::parts::evening {

// Nothing moves there but the people, so light is a colour and costs nothing.
Color Lit(Color own, glm::vec3 normal, float distance);
// All that stands in a scene, as one form. What is turned away from the eye is left out, and there is light
// in many windows.
MeshData Seen(void (*build)(Scene& scene), glm::vec3 place, glm::vec3 eye);

}
