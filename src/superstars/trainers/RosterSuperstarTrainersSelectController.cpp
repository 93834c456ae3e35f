#include "superstars/trainers/RosterSuperstarTrainersSelectController.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BuffData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Log.h"
#include "engine/core/Reset.h"
#include "engine/core/Text.h"
#include "engine/render/Material.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Text.h"
#include "gacha/LootLink.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerComparer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/trainers/BreakTrainerController_R45.h"
#include "superstars/trainers/EntouragePreview.h"
#include "superstars/trainers/RosterSuperstarTrainersController.h"
#include "superstars/trainers/RosterSuperstarTrainerTileController.h"
#include "superstars/trainers/TrainerTileController.h"
#include "tutorial/TutorialController.h"
#include "ui/lists/ScrollerController.h"
#include "ui/lists/SortTypeTileScript.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

using State = TrainerData::TrainerState;

// Who the tutorial of this screen points at.
static constexpr std::string_view kFirstTrainers[] = {"SS_107", "SS_106"};

DESCRIBE(RosterSuperstarTrainersSelectController)
{
    TEMPLATE("Prefabs/frontEnd_ss_trainers_select");
    FIELDS(trainerScrollerController, tilePrefab, mFilterTypeText, goSortDropdownRoot, prefabSortButton, preview)
    OPTIONAL_FIELDS(goEmptyText, popupTitle, trsSortOrder, SortDropdown_Show, SortDropdown_Hide, FilterRefresh_Hide, FilterRefresh_Show)
    BUTTONS(OnClickFilter, OnClickFilterDropdownOpen, OnClickOrder)
}

static const OnReload s_reset([] { RosterSuperstarTrainersSelectController::ResetFilter(); });
void RosterSuperstarTrainersSelectController::ResetFilter()
{
    mFilterType = FilterType::All;
    mReverseSort = false;
}

void RosterSuperstarTrainersSelectController::Setup()
{
    trainerScrollerController->SetCellViewPrefab(tilePrefab);
    mMatGrayscale = New<Material>();
    mMatGrayscale->SetFloat("_Saturation", 0);
}

Routine RosterSuperstarTrainersSelectController::PushRoutine(Ptr<ScreenInfo> info)
{
    trainerTile = info->Get<Ref<RosterSuperstarTrainerTileController>>(RosterSuperstarTrainerTileController::INFO_TRAINER_TILE);
    trainerController = info->Get<Ref<RosterSuperstarTrainersController>>(RosterSuperstarTrainerTileController::INFO_TRAINER_CONTROLLER);
    mWrestler = trainerController->Wrestler();
    mTrainer = trainerTile->selectedTrainer();
    selectEntourageType = trainerTile->EntourageType();
    selectedTile = nullptr;
    Write(popupTitle, ZQXLocalization::Get("!!TRAINERS_SELECT"));
    MakeFilterButtons();
    preview->Show(mWrestler, trainerController->GetSetTrainers(), trainerController->GetSelectedTrainers());
    RefreshFilter();
    co_await UIScreen::PushRoutine(info);
}

// ---- The list

// The most talented first, or last; among equals always the newest.
static void Sort(List<Ptr<WrestlerItem>>& superstars, bool reversed)
{
    WrestlerComparer({New<SortEntry>(SortTypeEnum::Talent, reversed), New<SortEntry>(SortTypeEnum::Newest)}).Sort(superstars);
}

void RosterSuperstarTrainersSelectController::ShowCandidates()
{
    Rows rows;
    AddOwned(rows);
    AddFromLoot(rows);
    TrainerDataManager& table = TrainerDataManager::Instance();
    for (const Row& row : rows) {
        row->fEffectiveness = table.GetBuffEffectiveness(*row->wrestler, *mWrestler) ? 1 : 0;
        if (row->fEffectiveness <= 0 && row->state == State::Available) row->state = State::NoEffect;
        row->DataPopulateCallback = Bind(this, &RosterSuperstarTrainersSelectController::PopulateTile);
    }
    rows = InOrder(rows);
    if (TutorialController::HasInstance() && TutorialController::Instance()->IsBlockActive(ON_BOARDING_BLOCK_ID))
        for (std::string_view group : kFirstTrainers) BringForward(rows, group);
    trainerScrollerController->SetData(rows);
    trainerScrollerController->Reset(/*keepPosition=*/false);
    Switch(goEmptyText, rows.empty());
}

void RosterSuperstarTrainersSelectController::AddOwned(Rows& rows)
{
    TrainerDataManager& table = TrainerDataManager::Instance();
    List<Ptr<WrestlerItem>> owned = PlayerInfoScript::Resources().Wrestlers;
    owned.RemoveIf([&](const Ptr<WrestlerItem>& candidate) {
        return !candidate->Form || !candidate->isTrainer() || candidate->Form->GroupID() == mWrestler->Form->GroupID() ||
               table.GetEntourageBuffList(candidate->Form->GroupID(), TrainerData::TrainerType::User, selectEntourageType).empty();
    });
    Sort(owned, mReverseSort);
    for (const Ptr<WrestlerItem>& candidate : owned) {
        const bool isCurrent = mTrainer && mTrainer->Form->GroupID() == candidate->Form->GroupID();
        if (!isCurrent && mFilterType != FilterType::All && !IsBuffAvailable(*candidate, mFilterType)) continue;
        const Row row = New<TrainerTileData>(candidate);
        row->onClick = Bind(this, &RosterSuperstarTrainersSelectController::OnClickTrainerTile);
        row->UpdateListTargetSS();
        row->UpdateStateAndBuffList(mWrestler);
        if (isCurrent) {
            row->state = State::Current;
            row->target_ss = mWrestler;
        } else if (candidate->IsTrainee(*mWrestler)) {
            row->state = State::SetInAnotherSlot;
        }
        rows.Add(row);
    }
}

// Those whom the player does not own, at their best.
void RosterSuperstarTrainersSelectController::AddFromLoot(Rows& rows)
{
    TrainerDataManager& table = TrainerDataManager::Instance();
    const Map<std::string, std::string> loot = RosterInventoryController::GetAvailableWrestlerListInLoot();
    List<Ptr<WrestlerItem>> candidates;
    for (const auto& [groupID, eventID] : loot) {
        const Ptr<SSGroupData> group = SSGroupDataManager::Instance().GetData(groupID);
        if (!group || group->InventoryPortraitState() == SSGroupData::PortraitState::Excluded) continue;
        if (PlayerInfoScript::Resources().GetWrestlerBySSGroupID(groupID)) continue;
        const BuffList buffs = table.GetActiveBuffsAsTrainerR30(
            groupID, MiscParams::Instance().PlayerSideTrainerTalentMax, selectEntourageType, TrainerDataManager::Order::ByTalent);
        if (TrainerDataManager::GetFilteredBuff(buffs, TrainerData::TrainerType::User).empty()) continue;
        const auto candidate = New<WrestlerItem>(WrestlerItem::GetHighestWrestlerIDOnSSGroup(groupID), 0);
        if (!candidate->Form) continue;
        candidate->MaxOutWrestler();
        candidates.Add(candidate);
    }
    Sort(candidates, mReverseSort);
    for (const Ptr<WrestlerItem>& candidate : candidates) {
        if (mFilterType != FilterType::All && !IsBuffAvailable(*candidate, mFilterType)) continue;
        const Row row = New<TrainerTileData>(candidate, /*isPreview=*/true);
        row->UpdateStateAndBuffList(mWrestler);
        row->state = State::Loot;
        row->LootID = loot.Get(candidate->Form->GroupID());
        row->onClick = Bind(this, &RosterSuperstarTrainersSelectController::OnClickGetInLoot);
        rows.Add(row);
    }
}

RosterSuperstarTrainersSelectController::Rows RosterSuperstarTrainersSelectController::InOrder(const Rows& rows)
{
    // A free place counts more than a free superstar.
    bool (*const groups[])(const Row&) = {
        [](const Row& row) { return row->state == State::Current; },
        [](const Row& row) {
            return (row->state == State::Available || row->state == State::InTrain) && row->wrestler->AvailableESSlot() > 0;
        },
        [](const Row& row) {
            return (row->state == State::Available || row->state == State::InTrain) && row->wrestler->AvailableESSlot() < 1;
        },
        [](const Row& row) { return row->state == State::Set; },
        [](const Row& row) { return row->state == State::Loot && row->fEffectiveness > 0; },
        [](const Row& row) { return row->state == State::SetInAnotherSlot; },
        [](const Row& row) { return row->state == State::NoEffect; },
    };
    Rows ordered;
    for (const auto belongs : groups)
        for (const Row& row : rows)
            if (belongs(row)) ordered.Add(row);
    return ordered;
}

void RosterSuperstarTrainersSelectController::BringForward(Rows& rows, std::string_view groupID)
{
    const int place = rows.FindIndex([&](const Row& row) { return row->wrestler->Form->GroupID() == groupID; });
    if (place < 1) return;
    const Row row = rows[place];
    rows.RemoveAt(place);
    rows.Insert(0, row);
}

void RosterSuperstarTrainersSelectController::PopulateTile(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell)
{
    const Row trainer = As<TrainerTileData>(row);
    if (const Ref<TrainerTileController> tile = cell->GetComponent<TrainerTileController>())
        tile->Populate(trainer, trainer->bPreview ? mMatGrayscale : nullptr);
}

// ---- Filters

// A buff that matches one line of its filter.
struct BuffFilter {
    using Type = RosterSuperstarTrainersSelectController::FilterType;
    Type filter;
    std::initializer_list<BuffEffectType> effects;
    std::optional<BuffType> type = BuffType::Buff;
    std::initializer_list<GemModifier> modifiers = {}; // any of them
    enum class Needs { Nothing, Color, ColorOrModifier } needs = Needs::Nothing;
};
using enum BuffEffectType;
using Filter = BuffFilter::Type;
static const BuffFilter kFilters[] = {
    {Filter::Move_Generate, {Generate}},
    {Filter::Move_Destroy, {GemDestroy}},
    {Filter::Move_Damage, {MoveHealImprove, MoveStealImprove, MoveBleedImprove, MoveSubmissionDamage, MoveSubmissionTurn}},
    {Filter::Move_Damage, {MoveEffectImprove}, BuffType::Buff, {}, BuffFilter::Needs::Color},
    {Filter::Move_Charge, {StartCharge}},
    {Filter::Gem_Modifier, {GemEffectImprove}, {}, {GemModifier::Multiplier, GemModifier::Strike, GemModifier::Block, GemModifier::Heal}},
    {Filter::Gem_Modifier, {MoveStealGemImprove}, {}},
    {Filter::Gem_Defense, {GemDamage, MoveEffectImprove}, BuffType::Debuff, {}, BuffFilter::Needs::Color},
    {Filter::Gem_Damage, {GemDamage}, BuffType::Buff, {}, BuffFilter::Needs::ColorOrModifier},
};

static bool Matches(const BuffFilter& line, const BuffData& buff)
{
    const auto holds = [](const auto& list, auto value) { return std::ranges::find(list, value) != list.end(); };
    if (!holds(line.effects, buff.Effect) || (line.type && *line.type != buff.Type)) return false;
    if (line.modifiers.size() && !holds(line.modifiers, buff.ModGemType)) return false;
    const bool hasColor = buff.Gem != GemType::None, hasModifier = buff.ModGemType != GemModifier::None;
    if (line.needs == BuffFilter::Needs::Color) return hasColor;
    return line.needs == BuffFilter::Needs::Nothing || hasColor || hasModifier;
}

bool RosterSuperstarTrainersSelectController::IsBuffAvailable(const WrestlerItem& trainer, FilterType filter)
{
    const BuffList buffs = TrainerDataManager::Instance().GetActiveBuffAsTrainer(trainer, TrainerDataManager::Order::ByTalent);
    if (filter == FilterType::All) return !buffs.empty();
    return buffs.Any([&](const Ptr<BuffData>& buff) {
        return std::ranges::any_of(kFilters, [&](const BuffFilter& line) { return line.filter == filter && Matches(line, *buff); });
    });
}

static std::string NameOfFilter(Filter filter) { return ZQXLocalization::Get("!!TRAINER_SORT_" + ToUpper(NameOf(filter))); }

void RosterSuperstarTrainersSelectController::MakeFilterButtons()
{
    Empty(goSortDropdownRoot);
    m_filterButtons.clear();
    for (int filter = 0; filter < int(FilterType::Count); ++filter) {
        const Ref<SceneObject> object = Instantiate(prefabSortButton, goSortDropdownRoot);
        object->SetActive(true);
        const auto button = object->GetComponent<SortTypeTileScript>();
        button->ButtonIndex = filter;
        button->OnClickCallback = Bind(this, &RosterSuperstarTrainersSelectController::OnClickSortType);
        button->SetSelected(filter == int(mFilterType));
        Write(button->SortName, NameOfFilter(FilterType(filter)));
        m_filterButtons.Add(button);
    }
    mSortDropDown_Open = false;
}

void RosterSuperstarTrainersSelectController::SetDropdown(bool isOpen)
{
    if (mSortDropDown_Open == isOpen) return;
    mSortDropDown_Open = isOpen;
    for (const Ref<SortTypeTileScript>& button : m_filterButtons) button->SetSelected(button->ButtonIndex == int(mFilterType));
    PlayTween(isOpen ? SortDropdown_Show : SortDropdown_Hide);
}
void RosterSuperstarTrainersSelectController::OnClickFilterDropdownOpen() { SetDropdown(!mSortDropDown_Open); }

void RosterSuperstarTrainersSelectController::OnClickFilter() { OnClickSortType((int(mFilterType) + 1) % int(FilterType::Count)); }
void RosterSuperstarTrainersSelectController::OnClickSortType(int filter)
{
    mFilterType = FilterType(filter);
    SetDropdown(false);
    RefreshFilter();
}
void RosterSuperstarTrainersSelectController::OnClickOrder()
{
    mReverseSort = !mReverseSort;
    RefreshFilter();
}
void RosterSuperstarTrainersSelectController::RefreshFilter()
{
    Write(mFilterTypeText, NameOfFilter(mFilterType));
    if (trsSortOrder) trsSortOrder->SetLocalEulerAngles({0, 0, mReverseSort ? 180.0f : 0.0f});
    PlayTween(FilterRefresh_Hide, Bind(this, [](RosterSuperstarTrainersSelectController& self) {
        self.ShowCandidates();
        PlayTween(self.FilterRefresh_Show);
    }));
}

// ---- Picking

void RosterSuperstarTrainersSelectController::OnClickTrainerTile(Row row)
{
    if (selectedTile) return;
    selectedTile = row;
    if (row->state == State::Current || row->wrestler->AvailableESSlot() > 0) return Pick();
    BreakTrainerController_R45::ShowBreakTrainerPopup(row->wrestler, mWrestler, /*selectToRemove=*/true,
        Bind(this, [](RosterSuperstarTrainersSelectController& self) { self.StartRoutine(self.PickWhenOnTop()); }),
        Bind(this, [](RosterSuperstarTrainersSelectController& self) { self.selectedTile = nullptr; }));
}
Routine RosterSuperstarTrainersSelectController::PickWhenOnTop()
{
    co_await Until([this] { return UIManager::Instance()->IsIdle() && UIManager::Instance()->TopScreen().get() == this; });
    Pick();
}
void RosterSuperstarTrainersSelectController::Pick()
{
    const Row row = std::exchange(selectedTile, nullptr);
    if (trainerTile) trainerTile->OnTrainerSelected(row->wrestler);
    Back();
}

void RosterSuperstarTrainersSelectController::OnClickGetInLoot(Row row)
{
    if (!selectedTile) OpenLoot(row->LootID);
}

Ref<SceneObject> RosterSuperstarTrainersSelectController::GetOnBoardingTrainerTarget(std::string_view target, std::string& name) const
{
    for (const std::string& group : Split(target, ':')) {
        for (const Ref<TrainerTileController>& tile : trainerScrollerController->GetComponentsBelow<TrainerTileController>()) {
            const Ptr<WrestlerItem> trainer = tile->GetTrainerData() ? tile->GetTrainerData()->wrestler : nullptr;
            if (!trainer || trainer->Form->GroupID() != group) continue;
            name = trainer->Form->Name();
            return tile->GetButtonObject();
        }
    }
    LogWarning("Couldn't find a target trainer tile in tutorial!!");
    return nullptr;
}
