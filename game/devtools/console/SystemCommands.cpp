/*
 * Lets a developer change a running game from typed words. Each command is a constant that ties a
 * handler to its names and usage text. A handler parses its arguments, writes straight to state it
 * shares with the rest of the game, such as RenderSettings, the debug parameters, DebugMenu or
 * components found in the scenes, and then reports through complete; only VisibleBatcherProfiler
 * never reports. Arguments throws on a word that isn't a number, so the order of parsing and
 * writing matters: whatever a handler wrote before the throw stays changed.
 */
#include "engine/physics/Physics.h"
#include "engine/render/Effects.h"
#include "engine/render/GpuTimer.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/Light.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/FieldRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/devtools/BatcherProfiler.h"
#include "game/devtools/console/DebugCommand.h"
#include "game/devtools/DebugMenu.h"
#include "game/devtools/MainCamera.h"
#include "game/field/main/PlayerUI.h"
#include "game/input/Joystick.h"
#include "game/platform/SVAttribution.h"

// Console commands for rendering, settings and data.
namespace solvane::debug_menu::command {
namespace {

using Completion = DebugCommand::Completion;

// Rendering

template <class Change> void ChangeBlooms(Change change) {
    // Volumes without a profile, and profiles without bloom, are skipped. If volumes share a
    // profile, `change` runs on the same Bloom more than once, so it should assign a fixed value,
    // as both callers do, and not adjust the current one.
    for (const auto& volume : FindAll<EffectsVolume>(true))
        if (volume->profile && volume->profile->bloom) change(*volume->profile->bloom);
}

const DebugCommand changeBloomDownScale("ChangeBloomDownScale", "CBDS", "[1 四分の一]",
                                        [](const Arguments& arg, const Completion& complete) {
                                            // Only the presence of an argument counts, not its
                                            // value: "CBDS" sets 2, while "CBDS 1" and "CBDS 0"
                                            // both set 4.
                                            ChangeBlooms(
                                                [&](Bloom& bloom) { bloom.downscale = arg.empty() ? 2 : 4; });
                                            complete(true);
                                        });

const DebugCommand
    changeBloomMaxIterations("ChangeBloomMaxIterations", "CBMI", "[2～8]",
                             [](const Arguments& arg, const Completion& complete) {
                                 // Without an argument this goes back to 6. Other numbers are
                                 // pulled into the range: 12 becomes 8, and 0 becomes 2.
                                 const int iterations = arg.empty() ? 6 : std::clamp(arg.Int(0), 2, 8);
                                 ChangeBlooms([iterations](Bloom& bloom) { bloom.iterations = iterations; });
                                 complete(true);
                             });

const DebugCommand changeMSAA("ChangeMSAA", "CMSAA", "1|2|4|8",
                              [](const Arguments& arg, const Completion& complete) {
                                  int& samples = RenderSettings::Get().samples;
                                  // 1, which means no multisampling, is set first as the fallback.
                                  // It therefore remains when the argument is missing, isn't a
                                  // number or isn't one of the accepted counts: "CMSAA 3" ends
                                  // with 1 and still reports success.
                                  samples = 1;
                                  if (arg.empty()) return complete(false);
                                  const int wanted = arg.Int(0);
                                  if (wanted == 2 || wanted == 4 || wanted == 8) samples = wanted;
                                  complete(true);
                              });

const DebugCommand changeRenderScale("ChangeRenderScale", "URS", "倍率",
                                     [](const Arguments& arg, const Completion& complete) {
                                         // Without an argument, the scale stays as it is and the
                                         // command reports failure.
                                         if (!arg.empty())
                                             RenderSettings::Get().scale = float(arg.Decimal(0));
                                         complete(!arg.empty());
                                     });

const DebugCommand changeScreenResolution("ChangeScreenResolution", "CSR", "幅 高さ",
                                          [](const Arguments& arg, const Completion& complete) {
                                              if (arg.size() < 2) return complete(false);
                                              // Both numbers are parsed before the call, so a bad
                                              // height doesn't leave a half-applied resolution.
                                              GraphicsDevice::SetFullScreen({arg.Int(0), arg.Int(1)});
                                              complete(true);
                                          });

const DebugCommand enabledPostEffect("EnabledPostEffect", "EPE", "[1]",
                                     [](const Arguments& arg, const Completion& complete) {
                                         Camera* camera = MainCamera();
                                         // Leaving out the argument switches the effects off, just
                                         // as 0 or a negative number does.
                                         if (camera) camera->postProcessing = !arg.empty() && arg.Int(0) > 0;
                                         // The pointer converts to bool, so the command fails
                                         // exactly when there is no main camera.
                                         complete(camera);
                                     });

// Shows or hides the background. Characters stay visible, because their meshes are skinned. Objects with a
// MeshCollider are collision shapes, which always stay hidden.
const DebugCommand visibleBackground("VisibleBackground", "VBG", "[0|1]",
                                     [](const Arguments& arg, const Completion& complete) {
                                         const bool shows = arg.empty() || arg.Int(0) > 0;
                                         // The earlier state of the renderers isn't remembered.
                                         // Showing the background again also enables renderers
                                         // that were disabled before it was hidden, except those
                                         // with a MeshCollider.
                                         for (const auto& form : FindAll<MeshRenderer>(true))
                                             form->SetEnabled(shows && !form->object().Get<MeshCollider>());
                                         complete(true);
                                     });

// Without arguments, shows or hides the profiler, which displays the number of draw calls. Otherwise, the
// first argument switches batching (a single draw call for equal objects) on or off, and the second argument
// shows or hides the profiler.
void VisibleBatcherProfiler(const Arguments& arg, const Completion&) {
    const auto found = FindAll<BatcherProfiler>(true);
    BatcherProfiler& profiler = found.empty() ? BatcherProfiler::Create() : *found.front();
    // Only a profiler that already existed is toggled. One that was just created keeps the state
    // that Create gave it.
    if (arg.empty() && !found.empty()) profiler.Show(!profiler.IsShown());
    // With two arguments, this line and the next both apply: "VBP 0 1" turns batching off and
    // shows the profiler. With three or more, neither does.
    if (arg.size() == 1 || arg.size() == 2) DrawStats::Get().usesBatching = arg.Flag(0);
    if (arg.size() == 2) profiler.Show(arg.Flag(1));
}
const DebugCommand visibleBatcherProfiler("VisibleBatcherProfiler", "VBP", "[0|1 バッチ] [0|1 表示]",
                                          &VisibleBatcherProfiler);

// Logs the canvases of all active objects. The fields renderMode and camera_name are the same for every
// canvas, because all canvases cover the screen and need no camera.
const DebugCommand canvasOrderInLayerLog(
    "CanvasOrderInLayerLog", "COIL", "", [](const Arguments&, const Completion& complete) {
        // renderOrder in the log is a canvas's index in this list. For a canvas that isn't in the
        // list, find returns the end, so the log shows the list's length.
        const auto& order = Canvas::InOrder();
        for (const auto& scene : engine::Scene::All())
            for (const auto& root : scene->Roots())
                for (const auto& canvas : root->GetAllInChildren<Canvas>())
                    log::Info("scene:{} name:{} renderMode:ScreenSpaceOverlay renderOrder:{} sortingOrder:{} "
                              "isActiveAndEnabled:{} camera_name:",
                              scene->name, canvas->object().name,
                              std::ranges::find(order, canvas.Get()) - order.begin(), canvas->sortingOrder,
                              TrueOrFalse(canvas->IsActive()));
        complete(true);
    });

// Settings

const DebugCommand changeResourceVersion("ChangeResourceVersion", "CRV", "",
                                         [](const Arguments&, const Completion& complete) {
                                             VersionParameter& version =
                                                 GameDataAccessor::instance()->system->version;
                                             // Both stored versions end up one below the server's,
                                             // so they no longer match it: if the server's is 120,
                                             // both become 119. The save comes afterwards, when
                                             // the new numbers are in place.
                                             version.resource_version = version.tutorial_resource_version =
                                                 version.server_resource_version - 1;
                                             SaveDataManager::instance()->Save();
                                             complete(true);
                                         });

// Sets what counts as a flick on the movement stick. The arguments are the values of FlickAvoidData:
// check_frame, check_distance, threshold and check_count.
const DebugCommand changeFlickData("ChangeFlickData", "CFD", "フレーム 距離 角度 回数",
                                   [](const Arguments& arg, const Completion& complete) {
                                       // Checked before parsing, because Arguments throws for an
                                       // index that is out of range. Words after the fourth are
                                       // ignored.
                                       if (arg.size() < 4) {
                                           log::Info("パラメーターが足りてせん:{}", arg.size());
                                           return complete(false);
                                       }
                                       FlickAvoidData::Data data;
                                       // All four words are converted before the joystick is
                                       // touched, so a bad one leaves its flick settings
                                       // unchanged.
                                       data.SetData(arg.Int(0), float(arg.Decimal(1)), float(arg.Decimal(2)),
                                                    arg.Int(3));
                                       PlayerUI::instance()->joystick_move->FlickInitialize(&data);
                                       complete(true);
                                   });

const DebugCommand forceConnectError("ForceConnectError", "FCE", "",
                                     [](const Arguments&, const Completion& complete) {
                                         // The command can only set this flag. It takes no
                                         // argument that would clear it.
                                         DebugMenu::instance()->forceConnectError = true;
                                         complete(true);
                                     });

const DebugCommand forceRareDrop("ForceRareDrop", "FRD", "",
                                 [](const Arguments&, const Completion& complete) { complete(true); });

const DebugCommand multiplayOpen("MultiplayOpen", "None", "",
                                 [](const Arguments&, const Completion& complete) {
                                     // A reference, so that the flip below changes the shared
                                     // debug parameter itself and not a copy.
                                     bool& is_open =
                                         GameDataAccessor::instance()->temp->debug_parameter.open_multiplay;
                                     is_open = !is_open;
                                     log::Info("マルチプレイを開放　{}", TrueOrFalse(is_open));
                                     complete(true);
                                 });

// Chooses a field (a map of the game's world) in the debug menu. The first argument is the field's id or, if
// the second argument is 1, the field's index in FieldMaster.
void OverrideFieldId(const Arguments& arg, const Completion& complete) {
    // Without arguments, an override that was chosen earlier stays in force, and the command still
    // succeeds.
    if (arg.empty()) return complete(true);
    DebugMenu& menu = *DebugMenu::instance();
    const int id = arg.Int(0);
    const auto fields = MasterDataAccessor::instance()->GetFieldMaster();
    const auto found = std::ranges::find(fields, id, &FieldMasterData::id);
    // If FieldMaster has no rows, there are no ids to search, so the number is taken as an index
    // even without the second argument.
    const bool is_place = arg.Flag(1, false) || fields.empty();
    // With the ids 10, 20 and 30, "OFI 20" stores index 1, and "OFI 2 1" stores index 2 directly.
    // "OFI 99" matches nothing: it switches the override off, leaves the old index in place and
    // still reports success.
    menu.override_field_id = is_place || found != fields.end();
    if (menu.override_field_id) menu.override_field_idx = is_place ? id : int(found - fields.begin());
    complete(true);
}
const DebugCommand overrideFieldId("OverrideFieldId", "OFI", "フィールドID [1 番号で指定]", &OverrideFieldId);

// Reports an AttributionEvent. The first argument is the event's number. For a purchase (0), the amount and
// the currency can follow.
void TrackAttributionEvent(const Arguments& arg, const Completion& complete) {
    if (arg.empty()) return complete(false);
    const auto kind = AttributionEvent(arg.Int(0));
    // The amount and the currency count only together. "TAE 0 500" lacks a currency, so it reports
    // a purchase with the amount 0 and an empty currency.
    const bool has_price = arg.size() > 2;
    // The amount is parsed only for a purchase, so extra words after another event's number are
    // ignored.
    const double amount = kind == AttributionEvent::Billing && has_price ? arg.Decimal(1) : 0;
    // If there is no SVAttribution instance, nothing is sent, but the command still reports
    // success.
    if (const auto attribution = SVAttribution::instance()) {
        if (kind == AttributionEvent::Billing)
            attribution->trackBillingEvent(amount, has_price ? arg.Text(2) : "");
        else
            attribution->trackEvent(kind);
    }
    complete(true);
}
const DebugCommand trackAttributionEvent("TrackAttributionEvent", "TAE", "種類 [金額 通貨]",
                                         &TrackAttributionEvent);

}
}
