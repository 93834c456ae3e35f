#pragma once
#include "engine/core/Any.h"
#include "engine/core/Completion.h"
#include "ui/stack/UIScreen.h"

class AbilityFillTileScript;
class AbilityState;
class AudioClip;
class AudioMixer;
class Image;
class Text;
class UITweenController;
enum class PlayerType : int;

// The moves of one side, of which the player reads and uses one. "battle_ability_popup", with the side as "playerType".
class AbilityPopupController : public UIScreen {
    COMPONENT(AbilityPopupController, UIScreen)
public:
    static constexpr const char* templateName = "battle_ability_popup";
    static constexpr const char* playerType = "playerType";
    static Ref<AbilityPopupController> Instance(); // also while it is kept for the next opening; none before the first

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void CloseScreen() override;
    bool Populate(PlayerType side); // false when it has no move
    void ResetCardInfo();
    void SetSelectedTile(const Ref<AbilityFillTileScript>& tile, bool animate);
    void UpdateCardInfo(int slot);
    void RefreshOverlayForAll(); // of the cards that lie in it: what can be used, what is selected
    static std::string GreyoutFreezePinBarSentence(const std::string& text); // its last sentence

    void OnClickUseButton();
    void UseMove();
    void OnUseAbilityRefused(Completion<> done); // by the server

    // Steps of the server: a used move empties its meter, and the popup closes.
    void ClearAbilityMeter(const std::string& data, Completion<> done);
    Routine TriggerAbilityUseEffect_R50(Ptr<AbilityState> ability, Completion<> done);
    void StepUseAbility(const std::string& data, Completion<> done);

    void Show() { Show(true); }
    void Show(bool show);
    void Hide();
    void OnClickHide(); // not while a tutorial runs or a move is being used
    void HideToolTips();
    void SetHideTweenDone() { mIsHideTweenDone = true; }
    void SetMusicFilter(float frequency);
    void SetSFXFilter(float frequency);
    void PlayShowPopupSound();
    void PlayHidePopupSound();
    Ref<SceneObject> GetSpawnNodeAbility(const std::string& abilityId) const; // the card of that move
    bool AbilityDisplayOpen() const;
    bool IsShow() const { return shown; }

    Ref<UITweenController> HideTween;
    Ref<Text> MoveName, MoveDesc, MoveCost, MoveLevelText;
    Ref<Image> MoveNameBackground, MoveNameBar, GemIcon;
    Ref<SceneObject> UseButton, CantUseGroup, NotReadyGroup, AbilityDisplayRoot;
    Ref<AbilityFillTileScript> selectedTile;
    List<Ref<Transform>> CardSpawnPoints; // one for each slot
    Ref<SceneObject> MoveTileTemplate;
    List<Ptr<AbilityState>> CurrentCards;
    List<Ref<SceneObject>> mTileObjects; // by slot, used again
    List<Ref<AbilityFillTileScript>> tileScripts;
    bool shown = false;
    bool usingAbility = false; // the intent has been sent
    Ptr<AudioClip> gaspSound, showSound, hideSound, clickSound;
    Ptr<AudioMixer> masterMixer;
    bool mIsHideTweenDone = false;

private:
    Routine IEPlayStepUseAbility(Completion<> done);
    Routine Leave();
};
