#pragma once
#include "core/ControllerLoader.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "ui/popups/SimplePopupController.h"

class AudioMixer;
class BattleScoringRuleTabController;
class BossAttributeTapController_R46;
class RectTransform;
class Slider;
class StipulationRuleUIPopupController;
class UITabManager;
class UITweenController;

// The pause menu of a battle: volumes, the rules of the match, giving up. Made on first use, not before the first steps are done.
class BattlePauseController : public Component {
    COMPONENT(BattlePauseController, Component)
public:
    static Ref<BattlePauseController> Instance();
    static bool HasInstance() { return bool(Instance()); }

    void ShowPauseMenu();
    void HidePauseMenu();  // goes on, and closes an open popup
    void ClosePauseMenu(); // takes the question back and goes on
    void DestroyPauseMenu();

    void SetSfxVolume(float volume);
    void SetMusicVolume(float volume);
    void OnClickQuitBattle();
    void OnClickStay();
    void OnClickGiveUpBoss();
    void OnClickGiveUpPVP();
    void OnClickExit();
    void OnClicResume();
    void OnClickScoreTab();
    void OnClickAttributeTab();
    void OnClickSpecialTab();
    void SwitchRuleTap(const std::string& tab); // "special", "scoring" or "attribute"
    static bool IsActiveStipulation();
    static bool IsActiveAttributeScaling();

    Ref<StipulationRuleUIPopupController> stipulationRuleUIPopupController;
    void OnFirstFrame() override;
    void OnDestroyed() override;

    Ref<UITweenController> ShowTween, HideTween;
    Ref<SceneObject> PauseMenu;
    static inline bool PauseMenuOpen = false;
    Ptr<AudioMixer> masterMixer;
    float SFXVolume = 1, MusicVolume = 1;
    Ref<Slider> mSliderMusic, mSliderSFX;
    Ref<BattleScoringRuleTabController> scoringRuleTabController;
    Ref<BossAttributeTapController_R46> bossAttributeTabController;
    Ref<SceneObject> scoringGO, attributeGO, specialMatchGO; // the pages of the rules
    Ref<UITabManager> tabManager;
    Ref<SceneObject> matchRuleRoot;
    Ref<RectTransform> popupRect;

private:
    void SaveVolumes();
    void HideMenu();
    void RemoveQuestion();
    Routine PopulateTabUI();

    Ptr<SimplePopupController::PopupData> popupData; // whether to give up, while it is open
    bool bVolumeUpdated = false;                     // since they were saved
};

CONTROLLER_LOADER(BattlePauseControllerLoader, BattlePauseController, "Prefabs/UI_All_Pause", FirstUse::AfterFirstTimeFlow)
