#include "factions/boss/PersonalQoLController_R55.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SlideShowController.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossMilestoneTile.h"
#include "factions/boss/FBLeaderboardManager_R55.h"
#include "factions/boss/Leaderboard_Popup_Controller_R55.h"
#include "factions/FactionEvents.h"
#include "items/RewardEntry.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(PersonalQoLController_R55)
{
    FIELDS(progress, currentProgressPointText, milestones, milestonePrefab)
    OPTIONAL_FIELDS(txtRank, objToolTip, objCurrentPoint, objComplete, starBurst)
    BUTTONS(OnClickToolTip, OnClickLeaderboardButton)
}
DESCRIBE(FactionQoLMilestoneRewardTile)
{
    FIELDS(milestoneValue, activeIcon, claimedIcon)
    BUTTONS(OnClickToolTip)
}
DESCRIBE(QOLMilestoneController_R55)
{
    FIELDS(objFactionMilestone, milestones, rewardPrefab, progress, currentProgressPointText)
    OPTIONAL_FIELDS(trail)
}

// Each milestone has an equal part of the way.
template <class Way>
static float PlaceOnWay(const Way& way, int point, int part, int end)
{
    if (point >= way.maxProgressPoint) return float(end);
    int next = 0;
    while (way.milestoneData[size_t(next)].milestonePoint < point) ++next;
    const int from = next == 0 ? 0 : way.milestoneData[size_t(next - 1)].milestonePoint;
    const int to = way.milestoneData[size_t(next)].milestonePoint;
    return (float(next) + (to > from ? float(point - from) / float(to - from) : 0.0f)) * float(part);
}

static bool IsLoading() { return SlideShowController::HasInstance(); } // tips cover the screen

// ---- The player

static constexpr int kWay = 100, kOwnWay = 78;

float PersonalQoLController_R55::NormalizeProgress(const PersonalQOLMilestone& way, int point)
{
    return PlaceOnWay(way, point, kOwnWay / way.milestoneData.Count(), kOwnWay);
}

void PersonalQoLController_R55::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::OnGetQOLPersonal, &PersonalQoLController_R55::Populate);
    Follow(this, ICMultiplayerEvent::OnGetFactionBossLeaderboardSuccess, &PersonalQoLController_R55::UpdateFactionBossRank);
    FBQOLManager_R55::Instance().AskOnce();
    if (const Ref<FBLeaderboardManager_R55>& ranks = FBLeaderboardManager_R55::Instance()) ranks->CheckAndGetLeaderboard();
    Populate();
}

void PersonalQoLController_R55::Populate()
{
    const std::optional<PersonalQOLMilestone> way = FBQOLManager_R55::Instance().GetPersonalMilestone();
    UpdateFactionBossRank();
    Empty(milestones);
    Switch(progress, bool(way));
    Switch(objCurrentPoint, way && way->currentPoint < way->maxProgressPoint);
    Switch(objComplete, way && way->currentPoint >= way->maxProgressPoint);
    if (!way) return;
    progress->SetNormalizedValue(NormalizeProgress(*way, way->currentPoint) / kWay);
    Write(currentProgressPointText, Format("{0}/{1}", Grouped(way->currentPoint), Grouped(way->maxProgressPoint)));
    const int part = kOwnWay / way->milestoneData.Count(), reached = way->GetReached();
    for (int i = 0; i < way->milestoneData.Count(); ++i) {
        const PersonalQOLMilestone::Entry& milestone = way->milestoneData[size_t(i)];
        const Ref<BossMilestoneTile> tile = BossMilestoneTile::Make(milestonePrefab, milestones, float(part * (i + 1)) / kWay);
        tile->Populate(milestone.milestonePoint, i <= reached ? "" : "+" + Grouped(milestone.milestoneReward));
        tile->SetLook(i <= reached ? BossMilestoneTile::Look::Reached : BossMilestoneTile::Look::Ahead);
    }
    m_change.Stop();
    m_change = StartRoutine(OnMilestoneDataChanged());
}

// A new milestone is celebrated once the player can see it.
Routine PersonalQoLController_R55::OnMilestoneDataChanged()
{
    co_await Until([] { return !IsLoading(); });
    const std::optional<PersonalQOLMilestone> way = FBQOLManager_R55::Instance().GetPersonalMilestone();
    if (!way) co_return;
    const int seen = std::exchange(PlayerInfoScript::State().LastPersonalPointQOL, way->currentPoint);
    const bool isNew = way->milestoneData.Any([&](const PersonalQOLMilestone::Entry& milestone) {
        return milestone.milestonePoint > seen && milestone.milestonePoint <= way->currentPoint;
    });
    Switch(starBurst, isNew);
    if (!isNew) co_return;
    co_await Seconds(1);
    Switch(starBurst, false);
}

void PersonalQoLController_R55::UpdateFactionBossRank()
{
    const Ref<FBLeaderboardManager_R55>& ranks = FBLeaderboardManager_R55::Instance();
    const bool isRanked = ranks && ranks->playerData && ranks->playerData->Rank > 0;
    Write(txtRank, ZQXLocalization::Fill("!!R55_FACTION_RANK_TITLE", isRanked ? Grouped(ranks->playerData->Rank) : "--"));
}
void PersonalQoLController_R55::OnClickToolTip()
{
    UIToolTipController::Instance()->Show(
        objToolTip, {.tailDirection = UIToolTipController::TailDirection::Auto}, ZQXLocalization::Get("!!R55_FACTION_PERSONAL_TOOLTIP"));
}
void PersonalQoLController_R55::OnClickLeaderboardButton()
{
    Leaderboard_Popup_Controller_R55::Open(Leaderboard_Popup_Controller_R55::PrefabName, false);
    if (const Ref<FBLeaderboardManager_R55>& ranks = FBLeaderboardManager_R55::Instance()) ranks->CheckAndGetLeaderboard();
}

// ---- The faction

float QOLMilestoneController_R55::NormalizeProgress(const GroupQOLMilestone& way, int point)
{
    return PlaceOnWay(way, point, kWay / way.milestoneData.Count(), kWay);
}

void QOLMilestoneController_R55::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::OnGetQOLFaction, &QOLMilestoneController_R55::Populate);
    Populate();
}

void QOLMilestoneController_R55::Populate()
{
    const std::optional<GroupQOLMilestone> way = FBQOLManager_R55::Instance().GetFactionMilestone();
    Switch(objFactionMilestone, bool(way));
    if (!way) return;
    Write(currentProgressPointText, ZQXLocalization::GetFormattedNumber(way->currentPoint));
    progress->SetNormalizedValue(NormalizeProgress(*way, PlayerInfoScript::State().LastFactionPointQOL) / kWay);
    Switch(trail, false);
    const int count = way->milestoneData.Count();
    Empty(milestones);
    m_rewards.clear();
    for (int i = 0; i < count; ++i) {
        const auto tile = Instantiate(&rewardPrefab->GetObject(), milestones)->GetComponent<FactionQoLMilestoneRewardTile>();
        const float place = i + 1 == count ? 1 : float(kWay / count * (i + 1)) / kWay;
        tile->GetComponent<RectTransform>()->SetAnchors({place, 0.5f}, {place, 0.5f});
        m_rewards.Add(tile);
    }
    ShowRewards(*way);
    m_fill.Stop();
    m_fill = StartRoutine(UpdateProgressBar());
}

void QOLMilestoneController_R55::ShowRewards(const GroupQOLMilestone& way) const
{
    for (int i = 0; i < std::min(m_rewards.Count(), way.milestoneData.Count()); ++i)
        m_rewards[size_t(i)]->Populate(way.milestoneData[size_t(i)], i <= way.GetReached());
}

// It stands at the end of a long list.
static bool IsInSight(const Ref<Slider>& bar)
{
    const Ref<ScrollView> list = bar ? bar->GetComponentAbove<ScrollView>() : nullptr;
    return !list || list->GetComponent<RectTransform>()->ContainsScreenPoint(ToScreenPoint(bar->GetObject()));
}

Routine QOLMilestoneController_R55::UpdateProgressBar()
{
    co_await Until([this] { return !IsLoading() && IsInSight(progress); });
    const std::optional<GroupQOLMilestone> way = FBQOLManager_R55::Instance().GetFactionMilestone();
    if (!way) co_return;
    PlayerInfoScript::State().LastFactionPointQOL = way->currentPoint;
    const float from = progress->GetNormalizedValue() * kWay, to = NormalizeProgress(*way, way->currentPoint);
    if (to <= from) co_return;
    Switch(trail, true);
    PlaySound("Sounds/Fill");
    co_await Tween::Slide(progress, to / kWay, std::max(0.5f, (to - from) / 50));
    Switch(trail, false);
}

// ---- A reward of the faction

void FactionQoLMilestoneRewardTile::Populate(const GroupQOLMilestone::Entry& milestone, bool isReached)
{
    Write(milestoneValue, ZQXLocalization::GetFormattedNumber(milestone.milestonePoint));
    Switch(activeIcon, !isReached);
    Switch(claimedIcon, isReached);
    qoLBenefitDatas.clear();
    rewardCurrency = nullptr;
    for (const std::string& part : Split(milestone.milestoneReward, ';')) {
        if (part.empty()) continue;
        if (const Ptr<FactionQoLBenefitData> benefit = FactionQoLBenefitDataManager::Instance().GetData(part)) qoLBenefitDatas.Add(benefit);
        else rewardCurrency = New<RewardEntry>(part);
    }
}

void FactionQoLMilestoneRewardTile::OnClickToolTip()
{
    const UIToolTipController::Config config{.tailDirection = UIToolTipController::TailDirection::Auto};
    if (!qoLBenefitDatas.empty()) UIToolTipController::Instance()->Show(&GetObject(), config, qoLBenefitDatas, rewardCurrency);
    else if (rewardCurrency) UIToolTipController::Instance()->Show(&GetObject(), config, List<Ptr<RewardEntry>>{rewardCurrency});
}
