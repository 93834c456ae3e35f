#pragma once
#include "engine/core/Routine.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class MoveTileCell;

// Gives a move a place among those that a superstar takes into battle. Pushed as "frontEnd_roster_move_equip" with "wrestler" and
// "ability".
class RosterSuperstarMoveEquipController : public UIScreen {
    COMPONENT(RosterSuperstarMoveEquipController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void Back() override;
    void CloseScreen() override;

    void OnEquippedAbilityClick(const Ptr<MoveTileCell>& cell); // the place that it shall have
    void OnClickBack() { Back(); }

    Ptr<WrestlerItem> wrestler;
    Ptr<AbilityItem> selectedAbility;
    Ref<SceneObject> equippedMovesRoot, selectedMoveRoot;

private:
    void Populate();
    void AddTile(const Ref<SceneObject>& parent, const Ptr<AbilityItem>& move, bool canBeTapped);
    void ActiveMovesUpdateCallback(bool success, int slot, const Ptr<AbilityItem>& before);
    void KeepChoiceBelow();
};
