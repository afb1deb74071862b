#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Canvas.h"
#include "game/ui/CustomButton.h"
#include "game/ui/UISimpleAnimationPlayer.h"

// The indicators for loading and downloads, which all scenes share.
namespace solvane {

// The spinning indicator that is shown while a request to the server runs.
class ConnectingUIContoroller final : public Behaviour {
public:
    Ref<SceneObject> loadUiCanvas;
    Ref<UISimpleAnimationPlayer> loadingPlayer;

    void Display(bool shown);
    bool GetDisplay() const { return loadUiCanvas->ActiveSelf(); }
};

// The loading screen between scenes, with a small character and a text to read.
class LoadingUIContoroller final : public Behaviour {
public:
    static constexpr float MIN_DISP_TIPE = 0.5f;

    std::vector<Sprite> sdCharaList;
    Ref<Image> shChara;
    Ref<SceneObject> loadUiCanvas;
    Ref<UISimpleAnimationPlayer> wipePlayer, loadingPlayer, sdCharaPlayer;
    Ref<SceneObject> topics_object;
    Ref<Label> topics_title, topics_body;
    // Says that the game is ready and waits for other players.
    Ref<SceneObject> waiting;

    // Covers the screen (or uncovers it if `disp` is false) with an animation, and then calls `callBack`. If
    // the screen is covered already, `alreadyDispWipeSkip` skips the animation.
    void Display(bool disp, Callback<> callBack, bool alreadyDispWipeSkip);
    bool IsShown() const { return loadUiCanvas->ActiveSelf(); }

private:
    void ShowTopic();
    Task<> ShowCharacter();
    void SetCharacter(Sprite sprite) const;
    void Wipe(std::string_view state, Callback<> callBack, Callback<> end);
    void Hidden();

    bool isWipePlaying = false;
    // Disables input while the loading screen covers everything.
    CustomButton::InputLock inputLock_;
    // Runs when the current transition, which covers or uncovers the screen, has ended.
    Callback<> pending_;
    LatestRequest characterRequest_;
};

// Shows the progress of a download in the background.
class BackDownloadUIContoroller final : public Behaviour {
public:
    static constexpr int MIN_PROGRESS = 0;
    static constexpr float MAX_PROGRESS = 0.9999f;

    Ref<SceneObject> downloadCanvas;
    Ref<Label> percentNumLabel;
    Ref<Image> progressGauge;

    void ResetProgressGauge();
    void DispDownload(bool active);
    void UpdateProgress(double current, double max);

protected:
    void OnFrame() override;
};

}
