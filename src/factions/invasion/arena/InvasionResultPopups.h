#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class CanvasGroup;
class Image;
class InvasionTeamData_R28;
class Text;
class UITweenController;

// What each place in the present invasion brings.
class InvasionTeamRewardPopupController_R28 : public UIScreen {
    COMPONENT(InvasionTeamRewardPopupController_R28, UIScreen)
public:
    static constexpr const char* prefabName = "frontEnd_invasion_team_rewards_r28";
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

private:
    Ref<SceneObject> itemPrizePrefs;
    List<Ref<SceneObject>> itemsGroup; // by place
};

// How the teams of a map did. It is pushed with "teams", a List<Ptr<InvasionTeamData_R28>>.
class InvasionResultPopup_R28 : public UIScreen {
    COMPONENT(InvasionResultPopup_R28, UIScreen)
public:
    static constexpr const char* prefabName = "frontEnd_invasion_result_popup_r28";
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostTween() override;

private:
    void Populate(const List<Ptr<InvasionTeamData_R28>>& teams);

    List<Ref<CanvasGroup>> objFactions; // rows, as all that follow
    List<Ref<Image>> iconRank;
    List<Ref<Text>> txtRanks, txtFactionNames, txtInvasionPoints, txtCities;
    Ref<UITweenController> tweenDisplayResult;
};
