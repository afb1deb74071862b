/*
 * Records where a moving line was in each late frame and draws a ribbon through these places. New
 * edges enter at the front and old ones leave at the back. They are in world space, so the mesh is
 * drawn with an identity matrix.
 */
#include "engine/render/Trail.h"

#include "engine/core/Time.h"
#include "engine/render/Painter.h"

namespace engine {

void Trail::OnDisable() {
    Renderer::OnDisable();
    // Otherwise a trail that is soon enabled again would join its old place to the new one.
    edges_.clear();
}

void Trail::OnLateFrame() {
    edges_.push_front({transform().ToWorld(from), transform().ToWorld(to), Time::Now()});
    while (Time::Now() - edges_.back().time > seconds)
        edges_.pop_back();
}

void Trail::Draw(Painter& painter) {
    if (edges_.size() < 2) return;
    if (materials.empty()) {
        materials = {std::make_shared<Material>(Color(1), Material::Blend::Transparent)};
        materials[0]->lit = false;
        materials[0]->doubleSided = true;
    }
    if (std::exchange(ribbonFrame_, painter.Frame()) != painter.Frame()) MakeRibbon();
    if (painter.Sees(glm::mat4(1), ribbon_->Center(), ribbon_->Radius())) painter.Add(*ribbon_, glm::mat4(1));
}

void Trail::MakeRibbon() {
    MeshData ribbon;
    for (const Edge& edge : edges_) {
        int next = int(ribbon.vertices.size());
        float age = float((Time::Now() - edge.time) / seconds);
        ribbon.vertices.insert(ribbon.vertices.end(), {edge.from, edge.to});
        ribbon.uv.insert(ribbon.uv.end(), {{age, 1}, {age, 0}});
        ribbon.colors.insert(ribbon.colors.end(), 2, colors.At(age));
        // Join this edge to the one before it. For the second edge, `next` is 2, which gives the
        // triangles 0, 1, 3 and 0, 3, 2.
        if (next > 0)
            ribbon.triangles.insert(ribbon.triangles.end(),
                                    {next - 2, next - 1, next + 1, next - 2, next + 1, next});
    }
    ribbon_ = std::make_unique<Mesh>(std::move(ribbon));
}

}
