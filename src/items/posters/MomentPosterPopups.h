#pragma once
#include "superstars/shards/ShardWelcomePromptController.h"

class Animator;
class AudioClip;
class MomentPosterInventoryController_R57;
class MomentPosterItem;
class MomentPosterTileScript_R57;

// Explains moment posters at the first visit, and then gives the player one.
class MomentPosterTutorialPopupController : public ShardWelcomePromptController {
    COMPONENT(MomentPosterTutorialPopupController, ShardWelcomePromptController)
public:
    void LoadContentText() override;
    void LoadBackgroundImage() override;
    void SetTitle(int index) override; // the same for all pages
    void OnClickOkButton();

    // Parts of the template, by page
    List<Ref<Text>> slideTitles, slideContents;
    List<Ref<Image>> slidePictures;
    Ptr<AudioClip> clickButton;
};

// Celebrates that the player has a moment poster now. It closes by itself.
class UIFreeMomentPoster_R57 : public UIScreen {
    COMPONENT(UIFreeMomentPoster_R57, UIScreen)
public:
    void Setup() override { StartRoutine(PlayEffects()); }
    void OnClickBackground() { CloseScreen(); }

    Ref<SceneObject> parrentVfxClaim;
    List<Ref<SceneObject>> parrentVfxIdles;
    List<Ref<Animator>> animator;

private:
    Routine PlayEffects();
};

// Celebrates a poster that has been unlocked, and leads to its page. Parameters: "MomentPosterItem" and "PosterInventoryController",
// whose order the page is leafed through in.
class UI_Unlock_MomentPoster_Popup_Controller_R57 : public UIScreen {
    COMPONENT(UI_Unlock_MomentPoster_Popup_Controller_R57, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickOK();

    Ref<SceneObject> parrentVfxUnlock;
    Ref<Text> posterNameTxt;
    Ref<MomentPosterTileScript_R57> posterTileScript_R57; // switched off at first

private:
    Routine PlayEffects();

    Ptr<MomentPosterItem> momentPosterItem;
    Ref<MomentPosterInventoryController_R57> posterInventoryController;
};
