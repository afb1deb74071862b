#include "tests/support/ScreenFaults.h"

#include "engine/core/Ranges.h"
#include "engine/core/Text.h"
#include "engine/device/LocalDevice.h"
#include "engine/render/GraphicsDevice.h"
#include "game/input/PageCursor.h"
#include "game/ui/CustomButton.h"
#include "game/ui/DuskBackdrop.h"
#include "game/ui/GuardLayerImage.h"
#include "game/ui/SuggestIcon.h"
#include "game/ui/TutorialMask.h"
#include "tests/support/Fingers.h"

using namespace engine;

namespace {

// Overlaps and cut edges up to this size are allowed, because players don't notice such small faults. In
// pixels at a screen height of 720.
constexpr float tolerance = 3;
// The minimum font size in units of the canvas. Texts need a size of 22 to be readable on a phone, but
// running animations may make texts slightly smaller.
constexpr float smallest = 21.5f;
// The minimum contrast ratio between a text and the background: 4.5, less a little for rounding.
constexpr float leastContrast = 4.4f;

Box OnScreen(const Rect& rect, const Box& own) {
    const glm::mat3x2 m = rect.ToScreen();
    glm::vec2 low(1e9f), high(-1e9f);
    for (glm::vec2 corner : {own.min, own.Max(), {own.min.x, own.Max().y}, {own.Max().x, own.min.y}}) {
        const glm::vec2 at = m * glm::vec3(corner, 1);
        low = glm::min(low, at);
        high = glm::max(high, at);
    }
    return {low, high - low};
}

bool Overlap(const Box& a, const Box& b, float by) {
    const glm::vec2 both = glm::min(a.Max(), b.Max()) - glm::max(a.min, b.min);
    return both.x > by && both.y > by;
}

bool Holds(const Box& outer, const Box& inner, float by) {
    const glm::vec2 low = inner.min - outer.min, high = outer.Max() - inner.Max();
    return std::min({low.x, low.y, high.x, high.y}) >= -by;
}

// The area of the label's letters in the label's own coordinates. Sets `size` to the font size.
Box LettersOf(Label& label, float& size) {
    const glm::vec2 area = Rect::Of(label.object())->ActualSize();
    const float before = label.fontSize;
    if (label.autoSize) {
        label.fontSize = label.maxSize;
        while (label.fontSize > label.minSize &&
               (label.TextSize(area.x).x > area.x + 0.5f || label.TextSize(area.x).y > area.y + 0.5f))
            label.fontSize = std::max(label.fontSize - 1, label.minSize);
    }
    glm::vec2 text = label.TextSize(area.x);
    const float air = label.fontSize * 0.22f;
    if (label.overflow != Overflow::Show) text = glm::min(text, area + glm::vec2(0, 2 * air));
    size = std::exchange(label.fontSize, before);
    const auto place = [](Align align, float rest) {
        return align == Align::Start ? 0 : align == Align::Middle ? rest / 2 : rest;
    };
    const glm::vec2 rest = area - text;
    return {{place(label.horizontal, rest.x), place(label.vertical, rest.y) + air},
            {text.x, text.y - 2 * air}};
}

// The main colour behind a text, or nothing if no colour fills enough of the area. `words` is the colour of
// the text itself.
std::optional<Color> GroundOf(const Pixels& screen, const Box& letters, Color words) {
    struct Shade {
        int count = 0;
        glm::vec4 sum{0};
    };
    std::map<int, Shade> shades;
    const glm::ivec2 low = glm::max(glm::ivec2(letters.min), 0),
                     high = glm::min(glm::ivec2(letters.Max()), screen.size);
    for (int y = low.y; y < high.y; ++y)
        for (int x = low.x; x < high.x; ++x) {
            const glm::ivec4 pixel = screen.At(x, y);
            const glm::vec4 color = glm::vec4(pixel) / 255.0f;
            if (glm::distance(glm::vec3(color), glm::vec3(words)) < 0.1f) continue;
            Shade& shade = shades[(pixel.r / 16 * 16 + pixel.g / 16) * 16 + pixel.b / 16];
            ++shade.count;
            shade.sum += color;
        }
    const auto most =
        std::ranges::max_element(shades, {}, [](const auto& entry) { return entry.second.count; });
    const glm::ivec2 size = high - low;
    if (most == shades.end() || float(most->second.count) < 0.3f * float(size.x * size.y))
        return std::nullopt;
    return most->second.sum / float(most->second.count);
}

class Survey {
public:
    std::vector<std::string> faults;

    Survey() : scale_(float(GraphicsDevice::Size().y) / 720) {
        for (Canvas* canvas : Canvas::InOrder()) {
            Rect* rect = Rect::Of(canvas->object());
            if (!rect || !canvas->HasOwnPlace()) continue;
            float alpha = 1;
            for (SceneObject* above = canvas->object().Parent(); above; above = above->Parent())
                if (auto group = above->Get<CanvasGroup>(); group && group->Enabled()) alpha *= group->alpha;
            Visit(*rect, alpha, std::nullopt);
        }
        Compare();
        if (GraphicsDevice::IsOpen()) CheckContrast();
    }

private:
    struct Text {
        Label* label;
        Box box;
        // Whether the text is disabled, translucent or behind something translucent. Its contrast then
        // doesn't count.
        bool is_dim;
    };

    void Visit(Rect& rect, float alpha, std::optional<Box> clip) {
        const SceneObject& object = rect.object();
        if (auto group = object.Get<CanvasGroup>(); group && group->Enabled()) alpha *= group->alpha;
        // Labels in the world have no fixed place on the screen.
        if (alpha < 0.1f || object.name == "World") return;
        // While a toast is open, don't check the contrast of the texts below the toast: the toast is
        // translucent and soon disappears.
        if (object.name == "ToastCanvas") {
            for (Text& text : texts_)
                text.is_dim |= !object.Children().empty();
            return;
        }
        if (auto graphic = object.Get<Graphic>(); graphic && graphic->Enabled()) {
            if (auto* label = dynamic_cast<Label*>(graphic.Get()))
                AddText(*label, alpha, clip);
            else if (auto* image = dynamic_cast<Image*>(graphic.Get()))
                Cover(*image, alpha, clip);
            else if (dynamic_cast<solvane::DuskBackdrop*>(graphic.Get()) && alpha > 0.5f)
                texts_.clear();
            else if (auto* mask = dynamic_cast<solvane::GuardLayerImage*>(graphic.Get());
                     mask && mask->hole.size.x > 0)
                std::erase_if(texts_, [hole = OnScreen(rect, mask->hole)](const Text& text) {
                    return !Holds(hole, text.box, tolerance);
                });
        }
        if (auto mask = object.Get<Mask>(); mask && mask->Enabled()) {
            const Box area = OnScreen(rect, {{0, 0}, rect.ActualSize()});
            clip = clip ? clip->Intersection(area) : area;
        }
        for (const auto& child : object.Children()) {
            Rect* below = child->IsActive() ? Rect::Of(*child) : nullptr;
            if (!below) continue;
            const auto own = child->Get<Canvas>();
            if (!own || (own->Enabled() && !own->HasOwnPlace())) Visit(*below, alpha, clip);
        }
    }

    void AddText(Label& label, float alpha, const std::optional<Box>& clip) {
        if (label.text.empty() || label.TintedColor().a * alpha < 0.1f || label.visibleCharacters < 1) return;
        const Box own = LettersOf(label, size_);
        const Box letters = OnScreen(label.rect(), own);
        const glm::vec2 ratio = glm::vec2(GraphicsDevice::Size()) / designSize;
        const float size = size_ * letters.size.y / own.size.y / std::min(ratio.x, ratio.y);
        // Texts of one or two letters are units beside a number, and may be smaller.
        if (size < smallest && Length(label.text) > 2) Tell(label, "is only {:.0f} units high", size);
        const Box seen = clip ? letters.Intersection(*clip) : letters;
        if (seen.size.x <= tolerance || seen.size.y <= tolerance) return;
        const auto control = label.object().GetInParents<Control>();
        texts_.push_back(
            {&label, seen, label.TintedColor().a * alpha < 0.99f || (control && !control->interactable)});
        // Text outside the frame of a list doesn't count: the player can scroll to it.
        const auto view = label.object().GetInParents<ScrollView>();
        const glm::vec2 lost = letters.size - seen.size;
        if ((lost.x > tolerance * scale_ && !(view && view->horizontal)) ||
            (lost.y > tolerance * scale_ && !(view && view->vertical)))
            Tell(label, "is cut by {:.0f} x {:.0f} pixels", lost.x, lost.y);
        const glm::vec2 area = Rect::Of(label.object())->ActualSize();
        if (label.overflow != Overflow::Show || label.autoSize) {
            const float before = std::exchange(label.fontSize, size_);
            const glm::vec2 text = label.TextSize(area.x);
            label.fontSize = before;
            if (text.x > area.x + 2 || text.y > area.y + size_ * 0.35f)
                Tell(label, "is cut short: {:.0f} x {:.0f} in {:.0f} x {:.0f}", text.x, text.y, area.x,
                     area.y);
        }
        const glm::vec2 screen = GraphicsDevice::Size();
        const glm::vec4 insets = LocalDevice::SafeInsets();
        // A list that scrolls sideways may reach under the notch and beyond the screen.
        const Box kept = view && view->horizontal ? Box{{screen.x / 2, seen.min.y}, {0, seen.size.y}} : seen;
        if (!Holds({{0, 0}, screen}, kept, 1))
            Tell(label, "leaves the screen");
        else if (kept.min.x < insets.x - tolerance || kept.Max().x > screen.x - insets.z + tolerance)
            Tell(label, "lies under the notch");
        // Text must not run over the edge of the nearest image around it.
        for (SceneObject* above = label.object().Parent(); above; above = above->Parent()) {
            const auto image = above->Get<Image>();
            if (!image || !image->Enabled() || image->TintedColor().a < 0.1f) continue;
            const Box box = OnScreen(image->rect(), {{0, 0}, image->rect().ActualSize()});
            if (Overlap(box, seen, tolerance * scale_) && !Holds(box, seen, tolerance * scale_))
                Tell(label, "runs out of {}", above->name);
            break;
        }
    }

    void Cover(Image& image, float alpha, const std::optional<Box>& clip) {
        const Box whole = OnScreen(image.rect(), {{0, 0}, image.rect().ActualSize()});
        if (image.TintedColor().a * alpha > 0.05f && image.border == 0)
            for (Text& text : texts_)
                text.is_dim |= Overlap(whole, text.box, tolerance * scale_);
        const bool isCurtain = glm::all(glm::greaterThan(image.rect().ActualSize(), designSize));
        if (image.TintedColor().a * alpha < (isCurtain ? 0.3f : 0.5f) || image.fill != FillKind::Full) return;
        const Box box = clip ? whole.Intersection(*clip) : whole;
        if (image.border > 0 && !image.sprite) {
            if (box.size.x > 1 && box.size.y > 1 && !Holds(box, whole, tolerance * scale_))
                faults.push_back(fmt::format("the frame {} is cut", Path(image.object())));
            return;
        }
        if (image.sprite && std::min(box.size.x, box.size.y) < 300 * scale_) {
            // The pictures in tutorials point at something, and may cover texts.
            if (image.object().GetInParents<solvane::TutorialMask>()) return;
            for (const Text& text : texts_)
                // Single characters are signs such as arrows, not text.
                if (Length(text.label->text) > 1 &&
                    Overlap(box.Grown(-0.1f * box.size.y), text.box, tolerance * scale_))
                    Tell(*text.label, "is under the picture {}", Path(image.object()));
            return;
        }
        std::erase_if(texts_, [&](const Text& text) { return Holds(box, text.box, 1); });
        if (image.sprite) return;
        for (const Text& text : texts_)
            if (Overlap(box, text.box, tolerance * scale_))
                Tell(*text.label, "is covered in part by {}", Path(image.object()));
    }

    void Compare() {
        for (size_t i = 0; i < texts_.size(); ++i)
            for (size_t k = 0; k < i; ++k)
                if (Overlap(texts_[i].box, texts_[k].box, tolerance * scale_))
                    Tell(*texts_[i].label, "overlaps {} \"{}\"", Path(texts_[k].label->object()),
                         texts_[k].label->text);
    }

    void CheckContrast() {
        const Pixels screen = GraphicsDevice::ReadScreen();
        for (const Text& text : texts_) {
            // Skip dim and outlined texts, single characters, which are mostly symbols, and texts with
            // <color> tags, which have several colours.
            if (text.is_dim || Length(text.label->text) < 2 || text.label->outline > 0 ||
                text.label->text.find("<color") != std::string::npos)
                continue;
            const Color words = text.label->TintedColor();
            const auto ground = GroundOf(screen, text.box, words);
            if (const float contrast = ground ? Contrast(words, *ground) : 21; contrast < leastContrast)
                Tell(*text.label, "can hardly be read: its contrast is {:.1f}", contrast);
        }
    }

    static std::string Path(const SceneObject& object) {
        std::string path = object.name;
        const SceneObject* above = object.Parent();
        for (int i = 0; i < 3 && above; ++i, above = above->Parent())
            path = above->name + "/" + path;
        return path;
    }
    template <class... Args> void Tell(Label& label, fmt::format_string<Args...> what, Args&&... args) {
        faults.push_back(fmt::format("{} \"{}\" {}", Path(label.object()), label.text,
                                     fmt::format(what, std::forward<Args>(args)...)));
    }

    const float scale_;
    // The font size of the text that LettersOf has measured most recently.
    float size_ = 0;
    std::vector<Text> texts_;
};

// Finds buttons that are mostly covered by other controls. Controls that fill the screen, as windows do,
// don't count.
std::vector<std::string> BuriedButtons() {
    std::vector<std::string> faults;
    const glm::vec2 size = GraphicsDevice::Size();
    const std::vector<Graphic*> corner = HitsAt(size * 0.1f), opposite = HitsAt(size * 0.9f);
    const auto coversScreen = [&](Graphic* hit) { return Contains(corner, hit) && Contains(opposite, hit); };
    const auto controlAt = [](const Graphic* hit) { return hit->object().GetInParents<Control>().Get(); };
    for (const auto& button : FindAll<solvane::CustomButton>()) {
        const SceneObject& object = button->object();
        // Skip cells of lists, and icons in the field: they move, so a covered one may be free later.
        if (!button->IsActiveAndInteractable() || object.GetInParents<ScrollView>() ||
            object.GetInParents<solvane::SuggestIcon>())
            continue;
        const Rect& rect = object.GetRequired<Rect>();
        std::vector<const Control*> above;
        for (const glm::vec2 place :
             {glm::vec2(0.5f), {0.2f, 0.2f}, {0.8f, 0.2f}, {0.2f, 0.8f}, {0.8f, 0.8f}}) {
            const auto hits = HitsAt(rect.ToScreen() * glm::vec3(rect.ActualSize() * place, 1));
            const auto own = std::ranges::find(hits, button.Get(), controlAt);
            if (own == hits.end() || std::any_of(hits.begin(), own + 1, coversScreen)) continue;
            if (const Control* top = controlAt(hits.front()); top && top != button.Get())
                above.push_back(top);
        }
        if (above.size() >= 3)
            faults.push_back(
                fmt::format("{} lies under {}", object.DebugName(), above.front()->object().DebugName()));
    }
    return faults;
}

}

std::vector<std::string> ScreenFaults() {
    std::vector<std::string> faults = Survey().faults;
    std::ranges::move(BuriedButtons(), std::back_inserter(faults));
    const glm::vec2 screen = GraphicsDevice::Size();
    for (const auto& cursor : FindAll<solvane::PageCursor>())
        if (const SceneObject* focused = cursor->Focused())
            if (const Rect& rect = *Rect::Of(*focused);
                rect.ActualSize().x < screen.x &&
                !Holds({{0, 0}, screen}, OnScreen(rect, {{0, 0}, rect.ActualSize()}), tolerance))
                faults.push_back(fmt::format("the framed {} leaves the screen", focused->DebugName()));
    return faults;
}
