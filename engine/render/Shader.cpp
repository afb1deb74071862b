/*
 * Builds an OpenGL program from vertex and fragment source and sets its uniforms by name. The
 * constructor compiles, links and then records the location of each active uniform under the hash
 * of its name, so that later calls don't have to ask OpenGL. The Set overloads look up the
 * location in this list and write to whichever program is in use, so call Use first.
 */
#include "engine/render/Shader.h"

#include "engine/core/Error.h"
#include "engine/core/Text.h"

#include <epoxy/gl.h>

namespace engine {

static unsigned Compile(unsigned kind, const char* text) {
    unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    int done = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    if (done) return shader;
    char message[1000] = "";
    glGetShaderInfoLog(shader, sizeof(message), nullptr, message);
    throw Error("a shader does not compile: {}", message);
}

Shader::Shader(const char* vertex, const char* fragment, std::initializer_list<const char*> samplers)
    : program_(glCreateProgram()) {
    for (unsigned shader : {Compile(GL_VERTEX_SHADER, vertex), Compile(GL_FRAGMENT_SHADER, fragment)}) {
        glAttachShader(program_, shader);
        // The program keeps an attached shader alive, so this only marks it to be deleted along
        // with the program.
        glDeleteShader(shader);
    }
    glLinkProgram(program_);
    int done = 0;
    glGetProgramiv(program_, GL_LINK_STATUS, &done);
    if (!done) throw Error("a shader does not link");

    int count = 0;
    glGetProgramiv(program_, GL_ACTIVE_UNIFORMS, &count);
    for (int i = 0; i < count; ++i) {
        char name[100] = "";
        int size = 0;
        unsigned type = 0;
        glGetActiveUniform(program_, unsigned(i), sizeof(name), nullptr, &size, &type, name);
        const int location = glGetUniformLocation(program_, name);
        // OpenGL lists an array by the name of its first element, such as "lamps[0]", so remove the index.
        locations_.emplace_back(NameHash(std::string_view(name).substr(0, std::strcspn(name, "["))),
                                location);
    }
    // The sampler uniforms below are written to the program in use, so it must be this one.
    Use();
    // The unit advances even for a sampler that the compiler has left out, so the later samplers
    // keep their units.
    for (int unit = 0; const char* sampler : samplers)
        Set(sampler, unit++);
}

void Shader::Use() const { glUseProgram(program_); }

int Shader::Location(std::string_view name) const {
    const auto found = std::ranges::find(locations_, NameHash(name), &std::pair<uint32_t, int>::first);
    // OpenGL silently ignores a write to location -1, so a name that isn't in the list has no
    // effect.
    return found != locations_.end() ? found->second : -1;
}

void Shader::Set(std::string_view name, int value) const { glUniform1i(Location(name), value); }
void Shader::Set(std::string_view name, float value) const { glUniform1f(Location(name), value); }

void Shader::Set(std::string_view name, glm::vec2 value) const {
    glUniform2f(Location(name), value.x, value.y);
}

void Shader::Set(std::string_view name, glm::vec3 value) const {
    glUniform3f(Location(name), value.x, value.y, value.z);
}

void Shader::Set(std::string_view name, const glm::mat4& value) const {
    // glm stores matrices by column, as OpenGL expects, so nothing is transposed.
    glUniformMatrix4fv(Location(name), 1, false, &value[0].x);
}

void Shader::Set(std::string_view name, std::span<const glm::vec3> values) const {
    glUniform3fv(Location(name), int(values.size()), &values.data()->x);
}

void Shader::Set(std::string_view name, std::span<const glm::vec4> values) const {
    glUniform4fv(Location(name), int(values.size()), &values.data()->x);
}

}
