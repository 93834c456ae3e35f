#pragma once
#include "core/ControllerLoader.h"

class Text;
class UITweenController;

// Says who acts after the player's own time against a faction's boss.
class BattleTeamInActionControllerR53 : public Component {
    COMPONENT(BattleTeamInActionControllerR53, Component)
public:
    static Ref<BattleTeamInActionControllerR53> Instance(); // made on first use; none in the first steps of a new player
    static bool HasInstance() { return bool(Instance()); }

    void ShowTeamInActionPopup(bool isTeamConnected);
    void HideTeamInActionPopup(); // destroys it

    Ref<UITweenController> ShowTween, HideTween;
    Ref<Text> title;
};

CONTROLLER_LOADER(
    BattleTeamInActionLoaderR53, BattleTeamInActionControllerR53, "R53/UI_Battle_Team_In_Action_Popup", FirstUse::AfterFirstTimeFlow)
