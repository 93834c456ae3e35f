#include "factions/invasion/attack/InvasionMapSetDefensiveTeam_r28.h"

#include "app/home/ScreenQueries.h"
#include "app/profile/FeatureGating.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "battle/preparation/BattleEntry.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "battle/preparation/PVEPrepScreenWrestlerSlot.h"
#include "battle/preparation/SuperstarInfoStrip.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/LinkBonusController.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/invasion/attack/InvasionAttack.h"
#include "factions/invasion/attack/InvasionMapSetDefensiveTeam_Tile_r28.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionElementData_R28.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/invasion/InvasionR28Util.h"
#include "factions/invasion/shared/InvasionEnergy_R34.h"
#include "factions/invasion/shared/SharedSpritesHolder_R28.h"
#include "factions/invasion/UserInvasionInfo_R28.h"
#include "factions/members/AllianceManager.h"
#include "pvp/LKOpponentData.h"
#include "pvp/PVPOpponentMatchTileScript.h"
#include "superstars/figures/FigurePicture.h"
#include "superstars/hub/PanelFromEnum.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/TutorialController.h"
#include "ui/lists/EndlessCarousel.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(InvasionMapSetDefensiveTeam_r28)
{
    TEMPLATE("Prefabs/frontEnd_invasion_set_defensive_r28");
    FIELDS(SingleSlot, WrestlerSlot1, WrestlerSlot2, InvasionSlotTilePrefab, places, OpponentMatchParent, TotalTalentValue)
    FIELDS(Username, FactionNameText, OpponentNumLabel, SetDefenseRemoveButtonObject, StartBattleButtonObject, invasionEnergyRoot)
    FIELDS(invasionEnergyCostPerBattle, infoParent, infos, playerFigures, opponentFigures)
    OPTIONAL_FIELDS(FlagGroup, attackGroup, Val_BoostCounter, LinkArt, shakeStartBattleButtonTween, Audio_SuccesfullySetDefense,
        RPSAdvantagePrefab, RPSAdvantagePrefab_lowres)
    BUTTONS(InvasionRemoveDefense, OnClickStartMatch, OnClickViewAll, OnClickFlag, OnRPSInfoPressed, OnClickSuperstarInfos,
        OnCloseSuperstarInfos)
}

static std::string GetCityOfNode()
{
    const Ref<InvasionMapSetDefensiveTeam_r28> screen = FindScreen<InvasionMapSetDefensiveTeam_r28>();
    return screen && screen->InvasionElementData ? screen->InvasionElementData->CityName() : "";
}
static const ScreenFacts s_facts("frontEnd_invasion_set_defensive_r28", {.title = &GetCityOfNode});

static GameStateData& State() { return PlayerInfoScript::State(); }

// ---- The stack

void InvasionMapSetDefensiveTeam_r28::Setup()
{
    for (const Ref<PVEPrepScreenWrestlerSlot>& slot : {SingleSlot, WrestlerSlot1, WrestlerSlot2}) {
        slot->PopupParent = infoParent;
        slot->SubscribeHealWrestlerEvent(Bind(this, &InvasionMapSetDefensiveTeam_r28::OnHealWrestlerEvent));
    }
    places->onOpponentChanged += Bind(this, &InvasionMapSetDefensiveTeam_r28::OnOpponentChanged);
    GetComponent<BattleEntry>()->onFailed += [] { InvasionAttack::Disrupt("no battle"); };
}

Routine InvasionMapSetDefensiveTeam_r28::PushRoutine(Ptr<ScreenInfo> info)
{
    IsActive = isManageSS = false;
    Switch(infos, false);
    showInvasionEndPopup = true;
    MapNodeState = info->TryGet<Ptr<InvasionMapNodeStateData>>("map_node_state");
    if (MapNodeState) {
        InvasionElementData = Self(&MapNodeState->ElementData);
        mSelectedWrestlers.clear();
        BuildPlaces();
        places->JumpTo(IsPreparing() ? 0 : CurrentAttackableSlotIndex());
        RefreshCurrentSlotUI();
    }
    Switch(invasionEnergyRoot, true);
    invasionEnergy = InvasionEnergy_R34::ShowBelow(invasionEnergyRoot);
    invasionEnergyCostPerBattle->SetText(Grouped(MiscParams::Instance().InvasionEnergyCostPerBattle));
    const bool hasFlags = PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::Perks) &&
                          (!TutorialController::HasInstance() || TutorialController::Instance()->IsFlagTutorialFinished());
    for (const Ref<SceneObject>& part : FlagGroup) Switch(part, hasFlags);
    return UIScreen::PushRoutine(info);
}

void InvasionMapSetDefensiveTeam_r28::PostTween() { IsActive = true; }

void InvasionMapSetDefensiveTeam_r28::OnFocus()
{
    if (std::exchange(isManageSS, false)) {
        const size_t place = size_t(std::max(RosterSuperstarHubController::ManagingSlot, 0));
        if (place < mSelectedWrestlers.size() && mSelectedWrestlers[place] && (IsAttack() || !DidSelectEnough())) // he may have evolved
            if (const Ptr<WrestlerItem> now =
                    PlayerInfoScript::Resources().GetWrestlerBySSGroupID(mSelectedWrestlers[place]->Form->GroupID()))
                mSelectedWrestlers[place] = now;
    }
    LoadSlotsUI();
    UIScreen::OnFocus();
}

void InvasionMapSetDefensiveTeam_r28::ManagedUpdate()
{
    if (!IsActive || Clock::Game() < m_nextRefresh) return;
    m_nextRefresh = Clock::Game() + 1;
    for (const Ref<PVEPrepScreenWrestlerSlot>& slot : Slots()) slot->InvasionRefresh();
    LoadBottomButtons(); // who was injured may be fit now
}

void InvasionMapSetDefensiveTeam_r28::OnEnabled()
{
    using namespace ICMultiplayerEvent;
    Follow(this, onInvasionUpdateSlotData, &InvasionMapSetDefensiveTeam_r28::OnSlotUpdated);
    Follow(this, onUpdateInvasionEnergyData, &InvasionMapSetDefensiveTeam_r28::LoadBottomButtons);
    Follow(this, onGetMapDataSuccess, &InvasionMapSetDefensiveTeam_r28::OnNewMap);
    Follow(this, onInvasionBattleError, &InvasionMapSetDefensiveTeam_r28::OnInvasionBattleError);
    ListenToDefence();
}

// ---- The place in view

bool InvasionMapSetDefensiveTeam_r28::IsAttack() const { return InvasionElementData && !InvasionElementData->IsDefenseTeam(); }
bool InvasionMapSetDefensiveTeam_r28::IsPreparing() const { return InvasionElementData && InvasionElementData->IsDuringSetDefenseMode(); }

Ptr<InvasionMapNodeSlotStateData> InvasionMapSetDefensiveTeam_r28::CurrentSlot() const
{
    return InvasionElementData && MapNodeState
               ? InvasionElementData->GetDefenseSlotData(MapNodeState->NodeID, std::to_string(places->CurrentIndex()))
               : nullptr;
}

Ref<InvasionMapSetDefensiveTeam_Tile_r28> InvasionMapSetDefensiveTeam_r28::CurrentTile() const
{
    const size_t place = size_t(places->CurrentIndex());
    return place < mInvasionSlotScripts.size() ? mInvasionSlotScripts[place] : nullptr;
}

void InvasionMapSetDefensiveTeam_r28::BuildPlaces()
{
    const int count = MapNodeState->MapNodeLayout ? MapNodeState->MapNodeLayout->SlotCount : 0;
    List<Ref<SceneObject>> tiles;
    for (int i = 0; i < std::max(count, mInvasionSlotScripts.Count()); ++i) {
        if (i == mInvasionSlotScripts.Count())
            mInvasionSlotScripts.Add(
                Instantiate(InvasionSlotTilePrefab, OpponentMatchParent)->GetComponent<InvasionMapSetDefensiveTeam_Tile_r28>());
        const Ref<InvasionMapSetDefensiveTeam_Tile_r28>& tile = mInvasionSlotScripts[size_t(i)];
        Switch(tile, i < count);
        if (i >= count) continue;
        tile->Populate(InvasionElementData->GetDefenseSlotData(MapNodeState->NodeID, std::to_string(i)), infoParent);
        tiles.Add(&tile->GetObject());
    }
    places->SetTiles(tiles);
    if (MapNodeState->MapNodeLayout)
        OpponentNumLabel->SetText(ZQXLocalization::Fill("!!INVASION_SET_DEFENSE_DEFENSE_NUMBER", InvasionElementData->CityName(),
            ZQXLocalization::Get(MapNodeState->MapNodeLayout->Title)));
}

int InvasionMapSetDefensiveTeam_r28::CurrentAttackableSlotIndex() const
{
    if (MapNodeState)
        for (const auto& [id, slot] : MapNodeState->Slots)
            if (slot->Defender() && slot->SlotStatus() == InvasionSlotStatus::NA) return TFUtils::GetIntValue(id);
    return 0;
}

void InvasionMapSetDefensiveTeam_r28::UpdateDefenseSlotBySlotIndex(int slot)
{
    if (slot < 0 || slot >= mInvasionSlotScripts.Count()) return;
    places->JumpTo(slot);
    OnOpponentChanged();
}

void InvasionMapSetDefensiveTeam_r28::OnOpponentChanged()
{
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    if (invasions && invasions->isInvasionEnd() && std::exchange(showInvasionEndPopup, false))
        return InvasionR28Util::ShowEndInvasionPopup();
    RefreshCurrentSlotUI();
}

void InvasionMapSetDefensiveTeam_r28::RefreshCurrentSlotUI()
{
    const Ptr<InvasionMapNodeSlotStateData> slot = CurrentSlot();
    const Ptr<InvasionUserSlotData> defender = slot ? slot->Defender() : nullptr;
    selectedOpponent = defender ? defender->Opponent : nullptr;
    if (const Ref<InvasionMapSetDefensiveTeam_Tile_r28> tile = CurrentTile()) tile->Populate(slot, infoParent);
    RefreshInvasionSlotData();
}

bool InvasionMapSetDefensiveTeam_r28::IsInView(const InvasionSlotCoordinates& place) const
{
    const Ptr<InvasionMapNodeSlotStateData> slot = CurrentSlot();
    return slot && slot->Coordinates() == place;
}

void InvasionMapSetDefensiveTeam_r28::OnSlotUpdated(const InvasionSlotCoordinates& place)
{
    if (IsInView(place)) RefreshCurrentSlotUI();
}

// The server has sent the whole map anew, with other records of the same node.
void InvasionMapSetDefensiveTeam_r28::OnNewMap()
{
    const Ptr<InvasionMapData_R28>& map = PlayerInfoScript::Instance()->invasionMapData_R28;
    const Ptr<InvasionElementData_R28> city =
        InvasionElementData && map ? map->GetInvasionElementData(InvasionElementData->ElementID()) : nullptr;
    const Ptr<InvasionMapNodeStateData> node = city && MapNodeState ? city->GetNode(MapNodeState->NodeID) : nullptr;
    if (!node) return;
    InvasionElementData = city;
    MapNodeState = node;
    RefreshCurrentSlotUI();
}

// ---- The line-up

int InvasionMapSetDefensiveTeam_r28::TeamSize() const
{
    const InvasionMapSlotType type =
        MapNodeState && MapNodeState->MapNodeLayout ? MapNodeState->MapNodeLayout->SlotType : InvasionMapSlotType::None;
    return type == InvasionMapSlotType::TagTeam ? 2 : type == InvasionMapSlotType::Single ? 1 : 0;
}

List<Ref<PVEPrepScreenWrestlerSlot>> InvasionMapSetDefensiveTeam_r28::Slots() const
{
    using All = List<Ref<PVEPrepScreenWrestlerSlot>>;
    return TeamSize() == 2 ? All{WrestlerSlot1, WrestlerSlot2} : TeamSize() == 1 ? All{SingleSlot} : All();
}

bool InvasionMapSetDefensiveTeam_r28::DidSelectEnough() const
{
    return TeamSize() > 0 && mSelectedWrestlers.Count() == TeamSize() && !mSelectedWrestlers.Contains(Ptr<WrestlerItem>());
}

bool InvasionMapSetDefensiveTeam_r28::IsSelectedWrestlersInjured() const
{
    return mSelectedWrestlers.Any([](const Ptr<WrestlerItem>& superstar) { return superstar && superstar->IsInjured(); });
}

bool InvasionMapSetDefensiveTeam_r28::IsCurrentSlotBusy() const
{
    const Ptr<InvasionMapNodeSlotStateData> slot = CurrentSlot();
    return slot && slot->SlotStatus() != InvasionSlotStatus::NA;
}

// Who defends the place, or those whom the player has sent last. Half a team stays while he looks for the other half.
void InvasionMapSetDefensiveTeam_r28::RefreshInvasionSlotData()
{
    const Team chosen = std::exchange(mSelectedWrestlers, {});
    const Ptr<InvasionMapNodeSlotStateData> slot = CurrentSlot();
    const Ptr<InvasionUserSlotData> own = slot && !IsAttack() ? slot->CurrentOwnerSlot() : nullptr;
    if (own) {
        mSelectedWrestlers = own->Wrestlers();
    } else if (IsAttack()) {
        if (TeamSize() == 2) mSelectedWrestlers = State().invasionTagTeamWrestlers();
        else if (const Ptr<WrestlerItem> last = State().invasionSingleWrestler()) mSelectedWrestlers = {last};
        if (mSelectedWrestlers.empty()) mSelectedWrestlers = chosen;
        const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
        for (Ptr<WrestlerItem>& superstar : mSelectedWrestlers) {
            if (superstar) superstar = PlayerInfoScript::Resources().GetWrestler(std::string(superstar->Form->ID));
            if (superstar && invasions && invasions->DidInvasionUsedWrestler(superstar->Form->ID)) superstar = nullptr;
        }
    }
    if (mSelectedWrestlers.Count() != TeamSize()) mSelectedWrestlers = Team(size_t(TeamSize()));
    Username->SetText(own ? own->IsOwner() ? own->DisplayUsername() : Text::Literal(own->Username) : ZQXLocalization::Get("!!YOU"));
    const Ptr<InvasionMapData_R28>& map = PlayerInfoScript::Instance()->invasionMapData_R28;
    FactionNameText->SetText(!IsAttack() && map && AllianceManager::IsInFaction() ? Text::Literal(map->teamFactionName) : "");
    LoadSlotsUI();
}

// A member may fill an empty place, and change what is his.
bool InvasionMapSetDefensiveTeam_r28::IsEditable() const
{
    if (IsAttack()) return true;
    const Ptr<InvasionMapNodeSlotStateData> slot = CurrentSlot();
    const Ptr<InvasionUserSlotData> defence = slot ? slot->DefenseSlot() : nullptr;
    return IsPreparing() && (!slot || !slot->HasDefenders() || (defence && defence->IsOwner()));
}

static void ShowFigures(const List<Ref<FigurePicture>>& figures, const List<Ptr<WrestlerItem>>& team)
{
    for (size_t i = 0; i < figures.size(); ++i) {
        const Ptr<WrestlerItem> superstar = i < team.size() ? team[i] : nullptr;
        Switch(figures[i], bool(superstar));
        if (!superstar) continue;
        figures[i]->SetLook(FighterLook::Of(*superstar));
        figures[i]->Play("Idle");
    }
}

void InvasionMapSetDefensiveTeam_r28::LoadSlotsUI()
{
    Switch(SingleSlot, TeamSize() == 1);
    for (const Ref<PVEPrepScreenWrestlerSlot>& slot : {WrestlerSlot1, WrestlerSlot2}) Switch(slot, TeamSize() == 2);
    const bool isEditable = IsEditable();
    const List<Ref<PVEPrepScreenWrestlerSlot>> slots = Slots();
    int talent = 0;
    for (size_t i = 0; i < slots.size() && i < mSelectedWrestlers.size(); ++i) {
        slots[i]->Populate(mSelectedWrestlers[i], /*isOpponent=*/false, int(i));
        if (!slots[i]->Wrestler) mSelectedWrestlers[i] = nullptr; // he may not fight here
        Switch(slots[i]->ClickToSelect, isEditable && !mSelectedWrestlers[i]);
        Switch(slots[i]->manageButton, mSelectedWrestlers[i] && mSelectedWrestlers[i]->IsPlayerOwned);
        talent += mSelectedWrestlers[i] ? mSelectedWrestlers[i]->Talent() : 0;
    }
    TotalTalentValue->SetText(ZQXLocalization::GetFormattedNumber(talent));
    ShowFigures(playerFigures, mSelectedWrestlers);
    ShowFigures(opponentFigures, IsAttack() && selectedOpponent ? selectedOpponent->MakeWrestlers(0) : Team());
    for (const Ref<SceneObject>& part : attackGroup) Switch(part, IsAttack() && selectedOpponent);
    LoadBottomButtons();
    UpdateLinkData();
}

// Friends help each other, on both sides.
void InvasionMapSetDefensiveTeam_r28::UpdateLinkData()
{
    Team team = mSelectedWrestlers;
    team.RemoveIf([](const Ptr<WrestlerItem>& superstar) { return !superstar; });
    const bool isFight = IsAttack() && !IsPreparing() && selectedOpponent;
    const Team foes = isFight ? selectedOpponent->MakeWrestlers(MiscParams::Instance().PVPAILevel) : Team();
    LinkBonusController::Instance()->UpdateLinkBonuses(team, foes);
    if (const Ref<BoostController>& boosts = BoostController::Instance())
        boosts->UpdatePreviewBoosts(team, foes, /*isFightCard=*/false, nullptr);
    PVEPrepScreenController::UpdateLinkAndTrainerIcons(Slots(), /*isOpponent=*/false, team);
    if (isFight) PVEPrepScreenController::ShowBoostCount(Val_BoostCounter, team, /*isOpponent=*/false);
    else Switch(Val_BoostCounter, false);
    PVPOpponentMatchTileScript::ShowLink(LinkArt, team.empty() ? nullptr : team[0], /*isOpponent=*/false);
    PVEPrepScreenWrestlerSlot::MakeAdvantages(Slots(), RPSAdvantagePrefab, RPSAdvantagePrefab_lowres);
    for (const Ref<PVEPrepScreenWrestlerSlot>& slot : Slots()) slot->UpdateRPSFXSequence(0);
    if (const Ref<InvasionMapSetDefensiveTeam_Tile_r28> tile = CurrentTile(); tile && isFight) tile->UpdateLinkBadge(foes);
}

// ---- From the roster

void InvasionMapSetDefensiveTeam_r28::SetSelectedDefensiveSS(const Ptr<WrestlerItem>& wrestler) { StartRoutine(TakePick(wrestler)); }

Routine InvasionMapSetDefensiveTeam_r28::TakePick(Ptr<WrestlerItem> superstar)
{
    co_await Until([this] { return UIManager::Instance()->TopScreen().get() == this && UIManager::Instance()->IsIdle(); });
    const size_t place = size_t(std::max(SelectedSlot - 1, 0));
    if (place >= mSelectedWrestlers.size() || !IsEditable()) co_return; // somebody else has taken the place meanwhile
    mSelectedWrestlers[place] = superstar;
    if (superstar && superstar->IsInjured()) ICMultiplayerEvent::onWrestlerInjured();
    LoadSlotsUI();
    if (IsAttack()) RememberAttackers();
    else if (IsPreparing() && DidSelectEnough() && !IsSelectedWrestlersInjured()) InvasionSetDefense();
}

void InvasionMapSetDefensiveTeam_r28::RememberAttackers() const
{
    if (!DidSelectEnough()) return;
    List<std::string> ids;
    for (const Ptr<WrestlerItem>& superstar : mSelectedWrestlers) ids.Add(std::string(superstar->Form->ID));
    if (TeamSize() == 2) State().InvasionTagTeamWrestlerData = ids;
    else State().InvasionSingleTeamWrestlerData = ids[0];
}

void InvasionMapSetDefensiveTeam_r28::OnHealWrestlerEvent()
{
    LoadBottomButtons();
    if (!IsAttack() && IsPreparing() && DidSelectEnough() && !IsSelectedWrestlersInjured()) InvasionSetDefense();
}

void InvasionMapSetDefensiveTeam_r28::OnBookButtonPressed(int slot)
{
    const size_t place = size_t(std::max(slot - 1, 0));
    if (place >= mSelectedWrestlers.size() || !IsEditable()) return;
    isManageSS = false;
    SelectedSlot = slot;
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    const auto info = New<ScreenInfo>(ScreenInfo{{"Mode", NameOf(RosterInventoryController::MenuMode::Invasion_DefenseSelect)},
        {"IsShowInvasionUsedWrestler", true}, {"InvasionUsedWrestlers", invasions ? invasions->GetUsedWrestlerFromGlobalList() : Team()},
        {"InvasionUsedWrestlerListSection", ZQXLocalization::Get(IsPreparing() ? "!!INVASION_ROSTER_SET_DEFENSE_WRESTLER_SECTION_TITLE"
                                                                               : "!!INVASION_ROSTER_LOCKED_WRESTLER_SECTION_TITLE")},
        {"InvasionSlotType", MapNodeState->MapNodeLayout->SlotType}, {"genderRequire", Slots()[place]->mSlotGender}});
    if (TeamSize() == 2)
        if (const Ptr<WrestlerItem>& partner = mSelectedWrestlers[1 - place]) info->Add("ExcludeSS", partner);
    if (const Ptr<WrestlerItem>& present = mSelectedWrestlers[place]) info->Add("Current", std::string(present->Form->ID));
    UIManager::Instance()->QueuePush("frontEnd_roster_default", info);
}

void InvasionMapSetDefensiveTeam_r28::OnClickManage(int slot)
{
    const Ptr<WrestlerItem> chosen = slot >= 0 && slot < mSelectedWrestlers.Count() ? mSelectedWrestlers[size_t(slot)] : nullptr;
    const Ptr<WrestlerItem> owned =
        chosen ? PlayerInfoScript::Resources().GetWrestler(std::string(chosen->Form->ID)) : nullptr; // a defence holds copies
    if (!owned) return;
    PlayerInfoScript::Resources().SetCurrentWrestler(owned, slot, /*skipJQVSVerification=*/true);
    RosterSuperstarHubController::ManagingSlot = slot;
    isManageSS = true;
    UIManager::Instance()->QueuePush(
        "frontEnd_roster_ss", New<ScreenInfo>(ScreenInfo{{"wrestler", owned}, {"panelFrom", PanelFromEnum::Invasion_DefensiveSS}}));
}

// ---- Buttons

bool InvasionMapSetDefensiveTeam_r28::IsReady() const
{
    return !IsPreparing() && selectedOpponent && !selectedOpponent->wrestlerData.empty() && DidSelectEnough() && !IsCurrentSlotBusy() &&
           !IsSelectedWrestlersInjured() && InvasionElementData->isCanAttack &&
           PlayerInfoScript::Instance()->InvasionEnergyAmount() >= MiscParams::Instance().InvasionEnergyCostPerBattle;
}

// Nobody takes away the defence of a mate, but a leader. The last node keeps its last defenders.
static bool MayRemove(const InvasionMapNodeSlotStateData& slot)
{
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    const Ptr<InvasionUserSlotData> defence = slot.DefenseSlot();
    const bool isLeader = invasions && invasions->userInvasion && invasions->userInvasion->isLeader;
    return slot.HasDefenders() && (isLeader || defence->IsOwner()) &&
           (!slot.NodeStateData.IsFinal() || slot.NodeStateData.FilledDefenseSlots() > 1);
}

void InvasionMapSetDefensiveTeam_r28::LoadBottomButtons()
{
    const Ptr<InvasionMapNodeSlotStateData> slot = CurrentSlot();
    Switch(StartBattleButtonObject, IsAttack());
    Switch(SetDefenseRemoveButtonObject, !IsAttack());
    SetDefenseRemoveButtonObject->SetInteractable(!IsAttack() && IsPreparing() && slot && MayRemove(*slot));
    if (!IsAttack()) return;
    // It can be pressed in any case, and tells what is missing.
    const Ref<SharedSpritesHolder_R28> looks = SharedSpritesHolder_R28::Instance();
    if (const Ref<Image> image = StartBattleButtonObject->GetComponent<Image>())
        image->SetSprite(IsReady() ? looks->Button_Green : looks->Button_Grey);
}

void InvasionMapSetDefensiveTeam_r28::RefuseStart() { PlayTween(shakeStartBattleButtonTween); }

void InvasionMapSetDefensiveTeam_r28::OnClickStartMatch()
{
    if (PlayerInfoScript::Instance()->InvasionEnergyAmount() < MiscParams::Instance().InvasionEnergyCostPerBattle) {
        RefuseStart();
        if (invasionEnergy) invasionEnergy->OnClick();
        return;
    }
    // An empty place leads to those who could stand there.
    const int empty = mSelectedWrestlers.FindIndex([](const Ptr<WrestlerItem>& superstar) { return !superstar; });
    if (empty >= 0 && !IsPreparing() && InvasionElementData->isCanAttack && !IsCurrentSlotBusy()) OnBookButtonPressed(empty + 1);
    else InvasionAttack::Begin(*this);
}

void InvasionMapSetDefensiveTeam_r28::OnClickViewAll()
{
    if (MapNodeState)
        UIManager::Instance()->QueuePush("frontEnd_invasion_set_defense_detail_popup_r28",
            New<ScreenInfo>(ScreenInfo{{"map_node_state", MapNodeState}, {"InvasionElementData", InvasionElementData}}));
}

void InvasionMapSetDefensiveTeam_r28::OnClickFlag()
{
    constexpr int kFromPreparation = 104;
    UIManager::Instance()->QueuePush("frontEnd_flag_slot_main", New<ScreenInfo>(ScreenInfo{{"Mode", kFromPreparation}}));
}

void InvasionMapSetDefensiveTeam_r28::OnRPSInfoPressed() { UIManager::Instance()->QueuePush("all_rps_popup"); }

// ---- All superstars beside each other

void InvasionMapSetDefensiveTeam_r28::OnClickSuperstarInfos()
{
    const Ref<InvasionMapSetDefensiveTeam_Tile_r28> tile = CurrentTile();
    List<Ref<PVEPrepScreenWrestlerSlot>> faces =
        tile && IsAttack() && !IsPreparing() ? tile->Slots() : List<Ref<PVEPrepScreenWrestlerSlot>>();
    for (const Ref<PVEPrepScreenWrestlerSlot>& face : Slots()) faces.Add(face);
    infos->Show(faces, /*inInvasion=*/true);
}

void InvasionMapSetDefensiveTeam_r28::OnCloseSuperstarInfos() { infos->Close(); }
