#pragma once
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Image;
class RosterSuperstarTrainersController;
class Text;
class UITweenController;
class WrestlerTileScript;

// A place for a trainer or coach: locked, empty, or with somebody who is set there or only picked so far.
class RosterSuperstarTrainerTileController : public Component {
    COMPONENT(RosterSuperstarTrainerTileController, Component)
public:
    static constexpr char INFO_TRAINER_TILE[] = "trainerTile", INFO_TRAINER_CONTROLLER[] = "trainerController";
    ENUM_IN_CLASS(State, Filled = 0, Empty, Locked)

    void Populate(const Ref<RosterSuperstarTrainersController>& tab, int place, EntourageKind kind);
    void OnTrainerSelected(const Ptr<WrestlerItem>& picked);
    void PreventDuplicateTrainer(const RosterSuperstarTrainerTileController& changed); // somebody was picked there

    int index() const { return m_Index; }
    EntourageKind EntourageType() const { return _entourageType; }
    const Ptr<WrestlerItem>& selectedTrainer() const { return m_SelectedTrainer; }
    Ptr<WrestlerItem> setTrainer() const;
    State state() const { return m_State; }
    bool IsUnset() const; // a pick waits to be set

    void OnClick();
    void OnClickSet();
    void OnClickUnset();
    void ShowBoostToolTip();
    void HideBoostToolTip();
    Ref<SceneObject> GetEmptySlotButtonObject() const { return emptySlotButton; }
    Ref<SceneObject> GetSetButtonObject() const { return setButton; }

    // Parts of the template
    List<Ref<SceneObject>> filledSlotObjs, emptySlotObjs, lockedSlotObjs;
    Ref<SceneObject> setButton, unsetButton, emptySlotButton, wrestlerTileParent, wrestlerTilePrefab;
    Ref<Text> setCostLabel, unsetCostLabel, infoText, emptyLabel, lockedLabel;
    Ref<Image> setCostIcon, unsetCostIcon;
    Ref<UITweenController> ShowInfoTween, HideInfoTween;

private:
    const Ptr<WrestlerItem>& Trainee() const;
    void Select(const Ptr<WrestlerItem>& trainer);
    void ShowState(State state);
    void ShowTrainer();
    void ShowRequirement();
    void Refuse(const std::string& reason);
    void OpenMenu();
    void OpenSelection();
    void Manage();
    void ConfirmSet(bool knowsItIsUseless);
    std::string GetBoostText() const;

    Ref<RosterSuperstarTrainersController> trainerCtrl;
    Ref<RosterSuperstarTrainerTileController> otherOriginalTrainerTile; // where this place's trainer has been picked instead
    EntourageKind _entourageType = EntourageKind(0);
    State m_State = State::Empty;
    int m_Index = 0;
    int64_t nCost = 0; // of the pick: the contract of the one who has to go
    Ptr<WrestlerItem> m_SelectedTrainer;
    Ref<WrestlerTileScript> m_WrestlerTile;
};
