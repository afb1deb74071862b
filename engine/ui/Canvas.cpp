#include "engine/ui/Canvas.h"

#include "engine/core/CatchAndLog.h"
#include "engine/core/Phases.h"
#include "engine/core/RunLocal.h"
#include "engine/render/GpuTimer.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/ui/Graphic.h"

namespace engine {
namespace {

RunLocal<std::vector<Canvas*>> canvases;
RunLocal<int64_t> lastCanvas;

}

// Visits the graphics of a canvas in drawing order.
class CanvasWalk {
public:
    template <class Call>
    static void Visit(Rect& rect, float alpha, std::optional<Box> clip, bool reachable, Call& call) {
        if (rect.canvasGroup_) {
            alpha *= rect.canvasGroup_->alpha;
            reachable = reachable && rect.canvasGroup_->blocksPointers;
        }
        if (alpha <= 0 && !reachable) return;
        if (rect.graphic_) call(*rect.graphic_, alpha, clip, reachable);
        if (rect.mask_) {
            glm::mat3x2 m = rect.ToScreen();
            glm::vec2 a = m[2], b = m * glm::vec3(rect.ActualSize(), 1);
            Box area{glm::min(a, b), glm::abs(b - a)};
            clip = clip ? clip->Intersection(area) : area;
        }
        const auto& children = rect.object().Children();
        for (size_t i = 0; i < children.size(); ++i) {
            Rect* child = children[i]->IsActive() ? Rect::Of(*children[i]) : nullptr;
            if (!child) continue;
            const Canvas* own = child->ownCanvas_;
            if (!own || (own->Enabled() && !own->HasOwnPlace())) Visit(*child, alpha, clip, reachable, call);
        }
    }
    template <class Call> static void VisitCanvas(Canvas& canvas, Call call) {
        if (!canvas.HasOwnPlace()) return;
        // CanvasGroups on the canvas's parents also apply to the canvas.
        float alpha = 1;
        bool reachable = true;
        for (SceneObject* above = canvas.object().Parent(); above; above = above->Parent())
            if (Rect* rect = Rect::Of(*above); rect && rect->canvasGroup_) {
                alpha *= rect->canvasGroup_->alpha;
                reachable = reachable && rect->canvasGroup_->blocksPointers;
            }
        if (Rect* rect = Rect::Of(canvas.object())) Visit(*rect, alpha, std::nullopt, reachable, call);
    }
};

namespace {

const GpuTimer interfaceTimer("Interface");

// Set when GatherInterface has updated the layout, so that `arrangeBetweenPictures` doesn't update the layout
// again at the beginning of the next frame.
RunLocal<bool> isArranged;

void ArrangeCanvases() {
    for (Canvas* canvas : std::vector(Canvas::InOrder()))
        if (Rect* rect = canvas->IsRoot() ? Rect::Of(canvas->object()) : nullptr)
            CatchAndLog(*canvas, [&] { rect->Arrange(); });
}

// Updates the layout at the beginning of a frame if the previous frame was not drawn. Code that waits for the
// next frame reads the positions of controls, so these must be up to date.
const PhaseStep arrangeBetweenPictures(
    Phase::Input,
    [] {
        if (!std::exchange(*isArranged, false)) ArrangeCanvases();
    },
    -1000);

void GatherInterface() {
    ArrangeCanvases();
    *isArranged = true;
    if (!GraphicsDevice::Draws()) return;
    const std::vector<Canvas*> ordered = Canvas::InOrder();
    DrawList& list = DrawList::Interface();
    list.Begin(GraphicsDevice::Size());
    for (Canvas* canvas : ordered) {
        CanvasWalk::VisitCanvas(
            *canvas, [&](Graphic& graphic, float alpha, const std::optional<Box>& clip, bool) {
                if (clip) list.PushClip(*clip);
                list.SetTransform(graphic.rect().ToScreen());
                list.SetOpacity(alpha);
                CatchAndLog(graphic, [&] { graphic.Draw(list, graphic.rect().ActualSize()); });
                if (clip) list.PopClip();
            });
    }
}

// Runs before the cameras draw, so that they can skip areas that the user interface covers.
const PhaseStep gatherInterface(Phase::Picture, &GatherInterface, -500);
const PhaseStep drawInterface(
    Phase::Picture,
    [] {
        if (!GraphicsDevice::Draws()) return;
        const auto measured = interfaceTimer.Measure();
        DrawList::Interface().Draw(*GraphicsDevice::Screen());
    },
    500);

}

bool Canvas::IsRoot() const { return !object().Parent() || !object().Parent()->GetInParents<Canvas>(); }

bool Canvas::HasOwnPlace() const { return sortingOrder != 0 || IsRoot(); }

float Canvas::Scale() const {
    glm::vec2 ratio = glm::vec2(GraphicsDevice::Size()) / designSize;
    return std::min(ratio.x, ratio.y);
}

glm::vec2 Canvas::LogicalSize() const { return glm::vec2(GraphicsDevice::Size()) / Scale(); }

const std::vector<Canvas*>& Canvas::InOrder() {
    // The sorting orders may have changed, so sort at each call. The list is short and mostly sorted.
    std::ranges::sort(*canvases, {},
                      [](Canvas* canvas) { return std::pair(canvas->sortingOrder, canvas->enableOrder_); });
    return *canvases;
}

void Canvas::UpdateRoot() {
    Rect& rect = object().GetRequired<Rect>();
    glm::vec3 middle(glm::vec2(GraphicsDevice::Size()) * rect.pivot, 0);
    if (transform().LocalPosition() != middle) transform().SetLocalPosition(middle);
    if (transform().LocalScale() != glm::vec3(Scale())) transform().SetLocalScale(glm::vec3(Scale()));
}

// `ownCanvas_` is set even while the canvas is disabled, so that the parent canvas doesn't draw this canvas's
// children.
void Canvas::OnCreate() { object().GetRequired<Rect>().ownCanvas_ = this; }
void Canvas::OnRemove() { object().GetRequired<Rect>().ownCanvas_ = nullptr; }

void Canvas::OnEnable() {
    enableOrder_ = ++*lastCanvas;
    canvases->push_back(this);
}

void Canvas::OnDisable() { std::erase(*canvases, this); }

void CanvasGroup::OnEnable() { object().GetRequired<Rect>().canvasGroup_ = this; }
void CanvasGroup::OnDisable() { object().GetRequired<Rect>().canvasGroup_ = nullptr; }
void Mask::OnEnable() { object().GetRequired<Rect>().mask_ = this; }
void Mask::OnDisable() { object().GetRequired<Rect>().mask_ = nullptr; }

Interactivity InteractivityOf(const SceneObject& object) {
    auto result = Interactivity::Usable;
    for (const SceneObject* at = &object; at; at = at->Parent()) {
        const auto group = at->Get<CanvasGroup>();
        if (!group || !group->Enabled()) continue;
        if (!group->interactable) return Interactivity::Off;
        if (group->held) result = Interactivity::Held;
        if (group->ignoresParentGroups) break;
    }
    return result;
}

// Calls the function for each graphic that pointers can hit, in drawing order.
template <class Call> static void VisitHittable(Call call) {
    for (Canvas* canvas : Canvas::InOrder())
        CanvasWalk::VisitCanvas(*canvas,
                                [&](Graphic& graphic, float, const std::optional<Box>& clip, bool reachable) {
                                    if (reachable && graphic.hittable) call(graphic, clip);
                                });
}

std::vector<Graphic*> HitsAt(glm::vec2 point) {
    std::vector<Graphic*> hits;
    VisitHittable([&](Graphic& graphic, const std::optional<Box>& clip) {
        if ((!clip || clip->Contains(point)) && graphic.IsHit(point)) hits.push_back(&graphic);
    });
    std::ranges::reverse(hits);
    return hits;
}

std::vector<NearHit> HitsAround(glm::vec2 point, float reach) {
    std::vector<NearHit> hits;
    VisitHittable([&](Graphic& graphic, const std::optional<Box>& clip) {
        if ((!clip || clip->Contains(point)) && graphic.IsHit(point)) return hits.clear();
        glm::vec2 nearest = graphic.NearestHit(point);
        // If a list clips one of its rows, only the visible part of the row counts.
        if (clip) nearest = glm::clamp(nearest, clip->min + 1.0f, clip->Max() - 1.0f);
        const float distance = glm::distance(nearest, point);
        if (distance <= reach) hits.push_back({&graphic, nearest, distance});
    });
    std::ranges::stable_sort(hits, {}, &NearHit::distance);
    return hits;
}

}
