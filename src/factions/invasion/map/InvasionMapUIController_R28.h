#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "ui/stack/UIScreen.h"

class AudioSource;
class Image;
class InvasionElementData_R28;
class InvasionMapCityController_R28;
class InvasionMapCityOveralController_R28;
class InvasionMapUIStatisticController_R28;
class Text;

// The overview of an invasion, with what lies over the map: the city that the player has chosen and what he can do there, how the teams
// stand, his team's target, and the doors to logs, chat and rules.
//
// The map has to be known before it opens: see Open.
class InvasionMapUIController_R28 : public UIScreen {
    COMPONENT(InvasionMapUIController_R28, UIScreen)
public:
    static constexpr const char* prefabName = "frontEnd_invasion_map_r28";
    static inline Event<bool> onMapFocus; // whether the map is on top

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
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

private:
    using City = Ref<InvasionMapCityController_R28>;
    bool IsCityOpen() const { return bool(m_city); }
    void CityOnClick(const City& city);
    void EnterCity(const City& city);
    void UpdateBottomMenu();
    void ShowPhaseEnds();
    Routine ShowPhaseEnd(double seconds, const char* title, const char* body);
    void ShowButtonTarget(const City& city);
    void HideButtonTarget();
    void UpdatePingStatus(int until);
    Routine RemovePingSignal(int until);
    void UpdateChatBadge(int count);
    void OnGetTeamInfoSuccess(int);
    void OnMapChanged();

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

    City m_city, m_target; // chosen; marked by a leader of the team
    bool isClickRuleButton = false, popupIsShowing = false;
    DateTime pausedTime;
    RoutineHandle m_removingTarget;
};
