#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "factions/invasion/map/InvasionMapElementCityBase_R28.h"
#include "ui/stack/UIScreen.h"

class InvasionMapCityController_R28;
class InvasionMapController_R28;
class InvasionMapUIStatisticController_R28;
class UITweenController;
enum class StackCountType : int;

// What is worth knowing of the city that the player has chosen.
class InvasionMapCityOveralController_R28 : public InvasionMapElementCityBase_R28 {
    COMPONENT(InvasionMapCityOveralController_R28, InvasionMapElementCityBase_R28)
public:
    Ref<UITweenController> Overall_Show, Overall_Hide;
};

// The overview of an invasion, with what lies over the map: the chosen city and what can be done there, how the teams stand, the target
// of the player's team, and the doors to logs, chat and rules.
//
//     InvasionMapUIController_R28::Open();
class InvasionMapUIController_R28 : public UIScreen {
    COMPONENT(InvasionMapUIController_R28, UIScreen)
public:
    static constexpr const char* prefabName = "frontEnd_invasion_map_r28";
    static void Open();                   // once the server has sent the map
    static inline Event<bool> onMapFocus; // whether no other screen lies above it

    void Setup() override;
    bool IsWholePage() const override { return true; } // canvases lie over the world
    Routine PopRoutine() override;
    void PostTween() override;
    void Back() override;
    void OnFocus() override;
    void OnLostFocus() override;

    void CloseCityOnClick();
    void InvadeCityOnClick();
    void TargetOnclick();
    void ButtonTargetOnClick();
    void ButtonResetZoomOnClick();
    void RulesOnClick();
    void LogsOnClick();
    void ChatOnClick();
    void DeeplinkInvadeCity(); // enters PlayerInfoScript::curInvasionElementData_R28
    bool isPopulateStatisticDone() const;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;
    void OnAppPause(bool paused) override;
    void OnDestroyed() override;

private:
    using City = Ref<InvasionMapCityController_R28>;
    void CityOnClick(const City& city);
    void EnterCity(City city);
    void HideChosenCity();
    void UpdateBottomMenu();
    void OnMapChanged();

    void ShowPhaseEnds();
    Routine ShowPhaseEnd(DateTime end, const char* title, const char* body);

    void ShowButtonTarget(const City& city);
    void HideButtonTarget();
    void UpdatePingStatus(int until);
    Routine RemovePingSignal(int until);

    void UpdateChatBadge(int count);
    void OnGetTeamInfoSuccess(int);
    void ShowInvasionMap();
    void HideInvasionMap();
    void ResetView();
    void CloseMap();

    Ref<SceneObject> InvasionMap; // its template
    Ref<UITweenController> BottomMenu_Show, BottomMenu_Hide;
    Ref<Image> ButtonClose; // behind what a chosen city shows
    Ref<InvasionMapCityOveralController_R28> invasionMapCityOveralController_R28;
    Ref<SceneObject> FactionStatistic;
    Ref<InvasionMapUIStatisticController_R28> invasionMapUIStatisticController_R28;
    Ref<SceneObject> phasePreparation, phaseBattle;
    Ref<Text> lbl_BottomTitlePreparation, lbl_BottomTitleBattle, lbl_BottomButtonInvadePreparation, lbl_BottomButtonPingBattle;
    Ref<SceneObject> btn_BattleLog, chatBadge, objButtonTarget, objButtonZoom, invasionEnergyRoot;
    Ref<Text> lbl_NumberChatMessage, buttonTargetTitle;
    Ref<Image> imgButtonTarget;

    Ref<InvasionMapController_R28> m_map;
    StackCountType m_countedChats{};
    City m_city, m_target;       // chosen; marked by a leader of the team
    double m_chosenAt = 0;       // real time
    bool popupIsShowing = false; // that the map is out of date
    bool isMapHidden = false;    // another screen lies above
    bool isClickRuleButton = false;
    DateTime pausedTime;
    RoutineHandle m_removingTarget;
};
