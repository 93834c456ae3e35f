#pragma once
#include "factions/invasion/InvasionMapNodeStateData.h"
#include "ui/stack/UIScreen.h"

class AudioClip;
class Button;
class EndlessCarousel;
class FigurePicture;
class Image;
class InvasionEnergy_R34;
class InvasionMapSetDefensiveTeam_Tile_r28;
class LKOpponentData;
class PVEPrepScreenWrestlerSlot;
class SuperstarInfoStrip;
class Text;

// The places of a node in an invasion's city: "map_node_state". Who owns the city puts superstars into them, all others fight for
// them. The place in the middle of the strip is the one that the rest of the screen is about.
//
// A source file for each topic: the headings below are their names. InvasionAttack leads from here into the ring.
class InvasionMapSetDefensiveTeam_r28 : public UIScreen {
    COMPONENT(InvasionMapSetDefensiveTeam_r28, UIScreen)
public:
    using Team = List<Ptr<WrestlerItem>>;

    // ---- InvasionMapSetDefensiveTeam_r28: places and line-up
    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostTween() override;
    using UIScreen::OnFocus;
    void OnFocus() override;
    void ManagedUpdate() override;
    void OnEnabled() override;

    bool IsAttack() const; // of a city that belongs to others
    bool IsPreparing() const;
    Ptr<InvasionMapNodeSlotStateData> CurrentSlot() const; // in view; may be none
    int CurrentAttackableSlotIndex() const;                // the first that can be fought for
    void UpdateDefenseSlotBySlotIndex(int slot);
    void RefreshCurrentSlotUI();

    int TeamSize() const;
    Team GetPlayerWrestlers() const { return mSelectedWrestlers; } // with empty places
    bool DidSelectEnough() const;
    bool IsSelectedWrestlersInjured() const;
    bool IsCurrentSlotBusy() const;
    void SetSelectedDefensiveSS(const Ptr<WrestlerItem>& wrestler); // from the roster
    void OnBookButtonPressed(int slot);                             // from 1: chooses a superstar for it in the roster
    void OnClickManage(int slot);                                   // from 0: makes its superstar better

    // ---- InvasionDefence: what the player's own team does with a place
    void InvasionSetDefense();
    void InvasionRemoveDefense();

    // ---- Buttons
    void OnClickStartMatch();
    void OnClickViewAll();
    void OnClickFlag();
    void OnRPSInfoPressed();
    void OnClickSuperstarInfos(); // of both sides
    void OnCloseSuperstarInfos();
    void RefuseStart(); // shakes the button

    int SelectedSlot = 1;                             // that the roster fills, from 1
    Ptr<InvasionMapNodeStateData> MapNodeState;       // the node
    Ptr<InvasionElementData_R28> InvasionElementData; // its city
    Ptr<LKOpponentData> selectedOpponent;             // who defends the place in view; may be none
    bool IsActive = false;                            // it has come to rest

private:
    void BuildPlaces();
    void OnOpponentChanged();
    void RefreshInvasionSlotData();
    void LoadSlotsUI();
    bool IsEditable() const;
    void UpdateLinkData();
    void LoadBottomButtons();
    bool IsReady() const;
    Routine TakePick(Ptr<WrestlerItem> superstar);
    void RememberAttackers() const;
    void OnHealWrestlerEvent();
    void OnSlotUpdated(const InvasionSlotCoordinates& place);
    void OnNewMap();
    bool IsInView(const InvasionSlotCoordinates& place) const;
    List<Ref<PVEPrepScreenWrestlerSlot>> Slots() const; // as many as fight here
    Ref<InvasionMapSetDefensiveTeam_Tile_r28> CurrentTile() const;

    void ListenToDefence();
    void OnInvasionDoneSetDefense(const InvasionSlotCoordinates& place);
    void OnInvasionDoneRemoveDefense(const InvasionSlotCoordinates& place);
    void OnInvasionBattleError(int code, const std::string& text);

    // Parts of the template
    Ref<SceneObject> infoParent;   // for one card about a superstar
    Ref<SuperstarInfoStrip> infos; // several beside each other
    Ref<SceneObject> invasionEnergyRoot, InvasionSlotTilePrefab, RPSAdvantagePrefab, RPSAdvantagePrefab_lowres;
    Ref<PVEPrepScreenWrestlerSlot> SingleSlot, WrestlerSlot1, WrestlerSlot2;
    Ref<EndlessCarousel> places;
    Ref<SceneObject> OpponentMatchParent; // of the tiles
    List<Ref<SceneObject>> FlagGroup, attackGroup;
    List<Ref<FigurePicture>> playerFigures, opponentFigures;
    Ref<Text> TotalTalentValue, Username, FactionNameText, OpponentNumLabel, invasionEnergyCostPerBattle, Val_BoostCounter;
    Ref<Image> LinkArt;
    Ref<Button> SetDefenseRemoveButtonObject, StartBattleButtonObject;
    Ref<UITweenController> shakeStartBattleButtonTween;
    Ptr<AudioClip> Audio_SuccesfullySetDefense;

    List<Ref<InvasionMapSetDefensiveTeam_Tile_r28>> mInvasionSlotScripts;
    Team mSelectedWrestlers;
    Ref<InvasionEnergy_R34> invasionEnergy;
    bool isManageSS = false;          // a superstar of the line-up is being made better
    bool showInvasionEndPopup = true; // once
    double m_nextRefresh = 0;
};
