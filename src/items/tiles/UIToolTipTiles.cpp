// UIToolTipController: tooltips that show tiles.
#include "ui/popups/UIToolTipController.h"

#include "app/startup/SceneFlowManager.h"
#include "battle/board/BattleScoreProgressTooltipInfoTile_R49.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Camera.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Canvas.h"
#include "events/league/LaurelRewardEntry.h"
#include "events/league/PlayerLeagueData.h"
#include "factions/boss/FBQOLManager_R55.h"
#include "factions/boss/MilestoneRewardToolTip_R55.h"
#include "items/posters/BoostTileController_R57.h"
#include "items/posters/MomentPosterItem.h"
#include "items/posters/MomentPosterTileScript_R57.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

// A template may hold its tile below its root, to give it another size.
template <class Tile>
static Ref<Tile> AddTile(const Ref<SceneObject>& prefab, const Ref<SceneObject>& parent, float scale = 1)
{
    if (!prefab || !parent) return nullptr;
    const Ref<SceneObject> tile = Instantiate(prefab, parent);
    tile->GetTransform().SetLocalScale({scale, scale, scale});
    tile->SetActive(true);
    return tile->GetComponentBelow<Tile>(Inactive::Include); // the bubble may not be shown yet
}

static Ref<SceneObject> ObjectOf(const Ref<Transform>& container) { return container ? &container->GetObject() : nullptr; }

// ---- Rewards

void UIToolTipController::SetColumns(int columns)
{
    if (!gridRewardR46 || columns < 1) return;
    gridRewardR46->SetConstraint(GridLayoutGroup::Constraint::FixedColumns);
    gridRewardR46->SetConstraintCount(columns);
}

void UIToolTipController::AddItem(const Ptr<RewardEntry>& reward, int64_t shownAmount)
{
    const Ref<RewardTileScript> tile = AddTile<RewardTileScript>(pfbItemTile, ItemsBody);
    if (!tile) return;
    tile->Populate(reward, {.rootScale = 0.8f});
    tile->SetAmountText(Grouped(shownAmount));
}

template <class Entry>
void UIToolTipController::ShowItems(const Ref<SceneObject>& target, const Config& config, const List<Entry>& rewards)
{
    Begin(target->GetTransform().GetPosition(), config, Content::Items);
    for (const Entry& reward : rewards) AddItem(New<RewardEntry>(reward.itemID, reward.quantity), reward.quantity);
    SetColumns(std::min(rewards.Count(), contraintDataCache.constraintCount));
    Finish(showItemsTween, initialSortOrder);
}

void UIToolTipController::Show(const Ref<SceneObject>& target, const Config& config, const List<LaurelRewardEntry>& rewards)
{
    ShowItems(target, config, rewards);
}

void UIToolTipController::Show(const Ref<SceneObject>& target, const Config& config, const List<DailyMissionMilestoneRewardEntry>& rewards)
{
    ShowItems(target, config, rewards);
}

void UIToolTipController::Show(const Ref<SceneObject>& target, const ShowRewardConfig& config, const List<IToolTipRewardEntry>& rewards)
{
    const float bonus = FBQOLManager_R55::Instance().GetSumOf(FactionBenefitBoost::FactionQuestMoreReward);
    Begin(target->GetTransform().GetPosition(), config, Content::Items);
    for (const IToolTipRewardEntry& reward : rewards)
        AddItem(New<RewardEntry>(reward.ItemID, reward.Quantity), reward.Quantity + Saturate<int64_t>(float(reward.Quantity) * bonus));
    const int columns = std::clamp(config.maxCol, 1, 7);
    SetColumns(config.flexible ? std::min(rewards.Count(), columns) : columns);
    Finish(showItemsTween, initialSortOrder);
}

void UIToolTipController::Show(const Ref<SceneObject>& target, const Config& config, const List<Ptr<RewardEntry>>& rewards)
{
    Begin(target->GetTransform().GetPosition() + Vector3(0, 0.5f), config, Content::Items);
    SetColumns(std::min(rewards.Count(), MAXIMUM_REWARDS_IN_TOOLTIP_ROW));
    for (const Ptr<RewardEntry>& reward : rewards) {
        const Ref<RewardTileScript> tile = AddTile<RewardTileScript>(pfbRewardTileR46, ItemsBody);
        if (!tile) break;
        tile->Populate(reward);
        tile->SetAmountText("x" + ZQXLocalization::GetFormattedNumber(reward->Amount));
    }
    Finish(showItemsTween, initialSortOrder);
}

void UIToolTipController::Show(const Ref<SceneObject>& target, const Config& config, const List<Ptr<FactionQoLBenefitData>>& benefits,
    const Ptr<RewardEntry>& currency)
{
    Begin(target->GetTransform().GetPosition(), config, Content::Items);
    for (const Ptr<FactionQoLBenefitData>& benefit : benefits)
        if (const auto tile = AddTile<MilestoneRewardToolTip_R55>(pfbItemFactionTile, ItemsBody)) tile->Populate(*benefit);
    if (currency) AddItem(currency, currency->Amount);
    if (gridRewardR46) gridRewardR46->SetCellSize({130, 130}); // with room for their texts
    SetColumns(std::min(benefits.Count() + (currency ? 1 : 0), 3));
    Finish(showItemsTween, initialSortOrder);
}

// ---- Within a battle

// There the bubble lies in front of the fight.
void UIToolTipController::ShowForBattle(bool inRecap)
{
    if (!SceneFlowManager::InBattleScene() || !thisCanvas) return;
    const Ref<SceneObject> camera = FindObject(inRecap ? "UI TutorialCamera" : "UI ParticleCamera");
    if (!camera) return;
    thisCanvas->SetCamera(camera->GetComponent<Camera>());
    GetObject().SetLayer(camera->GetLayer());
}

void UIToolTipController::Show(const Ref<SceneObject>& target, const Config& config, const std::string& header, const std::string& content,
    const List<Ptr<WrestlerItem>>& superstars, bool inRecap)
{
    ShowForBattle(inRecap);
    Begin(target->GetTransform().GetPosition(), config, Content::Superstars);
    boldText->SetText(header);
    boldText->SetFontSize(14);
    grayText->SetText(content);
    grayText->SetFontSize(12);
    for (const Ptr<WrestlerItem>& superstar : superstars) {
        const Ref<WrestlerTileScript> tile = AddTile<WrestlerTileScript>(pfbWrestler, wrestlerLayout, 0.35f);
        if (!tile) break;
        tile->TileMode = WrestlerTileMode::MapPortrait;
        tile->Populate(superstar);
        tile->EnableMoveUpGradeIcon();
    }
    Finish(showItemsTween, initialSortOrder);
}

void UIToolTipController::ShowScoreProgressInfo(
    const Ref<SceneObject>& target, const Config& config, const List<int>& scores, int, const std::string&, bool inRecap)
{
    ShowForBattle(inRecap);
    Begin(target->GetTransform().GetPosition(), config, Content::Scores);
    for (int i = 0; i < scores.Count(); ++i)
        if (const auto row = AddTile<BattleScoreProgressTooltipInfoTile_R49>(stipulationProgressRowTemplate, stipulationProgressInfo))
            row->Populate(i + 1, "", Grouped(scores[size_t(i)]), "", i == scores.Count() - 1);
    Finish(showItemsTween, initialSortOrder);
}

// ---- Moment posters

void UIToolTipController::Show(Vector3 position, const Config& config, const std::string& words, const List<Ptr<MomentPosterItem>>& posters,
    const Ptr<WrestlerItem>& superstar, const Ptr<Font>& font)
{
    Begin(position, config, Content::MomentPosters);
    SetActiveButtonClose(false, false);
    ShowMomentPosterButtons(true);
    SetText(words, font);
    for (const Ptr<MomentPosterItem>& poster : posters) {
        if (poster->State() != MomentPosterState::Active) continue;
        const auto tile = AddTile<MomentPosterTileScript_R57>(momenPosterTemplate, ObjectOf(momenPosterListParent), 0.23f);
        if (!tile) break;
        tile->Populate(poster, nullptr, MomentPosterTileMode::BoostedBenefitTooltip, superstar);
        if (poster->ReadyToActive()) tile->UpdateActiveUI();
    }
    Finish(showTween, -1);
}

void UIToolTipController::Show(Vector3 position, const Config& config, const std::string& words, const Ptr<MomentPosterItem>& poster,
    int currLevel, int nextLevel, const Ptr<Font>& font)
{
    Begin(position, config, Content::MomentBoosts);
    Write(levelUpTextR57, words);
    SetText("", font);
    for (const Ptr<MomentPosterBoostItem>& boost : poster->BoostItem()) {
        const Ref<BoostTileController_R57> line = AddTile<BoostTileController_R57>(boostTemplate, ObjectOf(boostListParent));
        if (!line) break;
        line->Populate(*boost);
        line->GetValueNextLevel(*boost, currLevel, poster->Level + (nextLevel == 0 ? 1 : nextLevel));
    }
    Finish(showMomentTween, -1);
}
