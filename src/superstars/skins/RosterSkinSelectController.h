#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class Button;
class RosterSkinSelectBoostTileScript;
class RosterSkinSelectTileScript;
class Text;

// The looks of a superstar. A tap puts one on the model behind the screen; those that the player owns stay on.
// Pushed as "frontEnd_roster_skin_select" with the superstar as "wrestler".
class RosterSkinSelectController : public UIScreen {
    COMPONENT(RosterSkinSelectController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void Back() override;

    void OnClickViewMode(); // only the model, or all again
    void OnClickInfo();
    void OnClickBoosts();
    void OnClickNoBoosts();
    void OnSkinSelected(const Ref<RosterSkinSelectTileScript>& tile);
    void OnSkinPurchased(const Ref<RosterSkinSelectTileScript>& tile);
    // Whether there was something to unveil.
    bool TryStartUnlockSequence(bool selectUnlockedSkin, bool isAutoUnlock);
    void ShowSkinBoosts(bool isShown, bool autoShowing);
    int GetActiveSkinBoostInDisplay() const;
    const List<Ref<RosterSkinSelectTileScript>>& SkinTiles() const { return skinSelectTiles; }

    // Parts of the template
    Ref<UITweenController> ShowInfoTween, HideInfoTween; // everything but the model comes back and goes
    Ref<Text> skinsOwned, currentEquippedSkinName, skinBoostButtonLabel;
    Ref<SceneObject> skinInfoTarget, skinTileContainer, skinTileTemplate, skinBoostScrollView, skinBoostContainer, skinBoostTemplate;
    Ref<Button> skinBoostButton;
    Ref<SceneObject> noBoostsButton; // lies on the other while that cannot be pressed
    Ref<UITweenController> showBoostsTween;
    float showBoostDuration = 2; // seconds for which it shows by itself

private:
    void PopulateSkinOwned();
    void PopulateSkinSelectScroller();
    void PopulateSkinBoostScroller();
    void Select(const Ref<RosterSkinSelectTileScript>& tile);
    void SetSkin(const std::string& skinID);
    void SetSkinCallback(bool success);
    void RestoreSkinToOriginal();
    void OnPresentationFinished(const Ref<UIScreen>& screen);
    void ShowModel();
    Routine HideBoostsLater();

    Ptr<WrestlerItem> currentWrestler;
    std::string originalSkinVisualID; // which the server knows of
    List<Ref<RosterSkinSelectTileScript>> skinSelectTiles;
    List<Ref<RosterSkinSelectBoostTileScript>> skinBoostTiles;
    Ref<RosterSkinSelectTileScript> lastClickedSkinSelectTile;
    bool mShowInfoUI = true;
    bool selectAfterUnlock = false;
    List<std::string> unlockSkinIDs;
    RoutineHandle m_hidingBoosts;
};
