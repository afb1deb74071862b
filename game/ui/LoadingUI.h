#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Canvas.h"
#include "game/ui/CustomButton.h"
#include "game/ui/UISimpleAnimationPlayer.h"

// The indicators of the system canvas.
namespace solvane {

// Turns while the server is being asked.
class ConnectingUIContoroller final : public Behaviour {
public:
    Ref<SceneObject> loadUiCanvas;
    Ref<UISimpleAnimationPlayer> loadingPlayer;

    void Display(bool shown);
    bool GetDisplay() const { return loadUiCanvas->ActiveSelf(); }
};

// Covers the screen while scenes change, with a small character and something to read.
class LoadingUIContoroller final : public Behaviour {
public:
    static constexpr float MIN_DISP_TIPE = 0.5f;

    std::vector<Sprite> sdCharaList;
    Ref<Image> shChara;
    Ref<SceneObject> loadUiCanvas;
    Ref<UISimpleAnimationPlayer> wipePlayer, loadingPlayer, sdCharaPlayer;
    Ref<SceneObject> topics_object;
    Ref<Label> topics_title, topics_body;

    // The callback runs when the screen is covered or uncovered. With `alreadyDispWipeSkip` a screen that
    // shows already stays as it is.
    void Display(bool disp, Callback<> callBack, bool alreadyDispWipeSkip);
    bool IsShown() const { return loadUiCanvas->ActiveSelf(); }

private:
    void ShowTopic();
    Task<> ShowCharacter();
    void SetCharacter(Sprite sprite) const;
    void Wipe(std::string_view state, Callback<> callBack, Callback<> end);
    void Hidden();

    bool isWipePlaying = false;
    // Nobody presses what he doesn't see.
    CustomButton::InputTurn covers_;
    // Of the wipe that runs.
    Callback<> pending_;
    Latest character_;
};

// The progress of a download that goes on behind the game.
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
