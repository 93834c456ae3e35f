#include "battle/results/PostMatchSingleItem.h"

#include "app/profile/GameStateData.h"
#include "app/profile/inventory/PrizeButtonTileScript.h"
#include "battle/results/PostMatchController_r16.h"
#include "core/commands/Steps.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/core/Format.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/RectTransform.h"
#include "events/contests/RBEProgressBar_UIBattle_R44.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudScoringData.h"
#include "factions/feud/WarScoreMetricTileScript.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "pvp/LKBattleReward.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using namespace Commands::Steps;
using enum PostMatchFlow;

DESCRIBE(PostMatchSingleItem)
{
    FIELDS(singleItemShowTween, singleItemHideTween, rewardRoot, rewardBannerTitle, singleItemTitle)
    OPTIONAL_FIELDS(notorietyIcon, warScoreIcon, invasionPointIcon, itemOnScreenDuration, warScoreListShowTween, warScoreListHideTween,
        warScoreMetricLayoutGroup, warScoreMetricTileTemplate, BG, limitScoreCount, timePerItem, mRBEProgressController,
        mPostMatchAnimConfig, mTweenResetUIStateForCSSAnim, mSFX_ItemShow)
    OPERATIONS(AnimClipEvent_CSSBonus_StartIncreaseRBEPoints, AnimClipEvent_CSSBonus_FinishIncreaseRBEPoints)
}

Ptr<PostMatchRevealCommand> PostMatchSingleItem::Create(PostMatchController_r16& panel)
{
    controllerR16 = &panel;
    const PostMatchFlow flow = panel.flowType;
    const bool isFeud = flow == PostMatchFactionFeudVictoryFlow || flow == PostMatchFactionFeudDefeatFlow;
    Function<bool> fill;
    switch (flow) {
    case PostMatchTheRoadVictoryFLow:
    case PostMatchTicketedEventVictoryFlow:
    case PostMatchFightCardVictoryFlow:
        fill = Bind(this, [reward = panel.GetFirstTimeReward(), flow](PostMatchSingleItem& self) {
            return self.PopulateSingleItem(reward, flow == PostMatchFightCardVictoryFlow);
        });
        break;
    case PostMatchVSVictoryFlow:
    case PostMatchVSDefeatFlow:
        fill = Bind(this, [flow](PostMatchSingleItem& self) { return self.PopulateNotoriety(flow == PostMatchVSVictoryFlow); });
        break;
    case PostMatchFactionFeudVictoryFlow:
    case PostMatchFactionFeudDefeatFlow: fill = Bind(this, &PostMatchSingleItem::PopulateWarScore_R382); break;
    case InvasionPostMatchVictoryFlow_r28: fill = Bind(this, &PostMatchSingleItem::PopulateInvasion); break;
    default: return New<PostMatchRevealCommand>();
    }

    const auto reveal = New<PostMatchRevealCommand>();
    const bool isReward =
        flow == PostMatchTheRoadVictoryFLow || flow == PostMatchTicketedEventVictoryFlow || flow == PostMatchFightCardVictoryFlow;
    if (isReward && SetUpEventBar(panel.GetFirstTimeReward())) {
        reveal->Add(When(fill, CreateRevealCommonForRewardGiveRBEPoints()));
        return reveal;
    }
    const bool flashes = flow != PostMatchVSDefeatFlow;
    const Step score = isFeud ? Walk(Bind(this, &PostMatchSingleItem::AutoScroll), nullptr) : Wait(0);
    reveal->Add(When(fill, InOrder({Together({Play(flashes ? panel.flashUpTween() : nullptr), Play(singleItemShowTween),
                                        Play(isFeud ? warScoreListShowTween : nullptr)}),
                               score, Wait(itemOnScreenDuration),
                               Together({Play(isFeud ? warScoreListHideTween : nullptr), Play(singleItemHideTween),
                                   Play(flashes ? panel.flashDownTween() : nullptr)})})));
    return reveal;
}

// ---- With points for a live event

bool PostMatchSingleItem::SetUpEventBar(const Ptr<RewardEntry>& reward)
{
    if (!mRBEProgressController || !reward || !TutorialController::IsFTUEComplete()) return false;
    const auto points = controllerR16->GetRBEProgressBarDataForReward({reward}, controllerR16->rbeIDForCSS);
    return points && mRBEProgressController->SetupProgressBar(*points);
}

Ptr<Commands::Command> PostMatchSingleItem::CreateRevealCommonForRewardGiveRBEPoints()
{
    const Step sound = Act(Bind(this, [](PostMatchSingleItem& self) { PlaySound(self.mSFX_ItemShow); }));
    const Step show = New<Commands::AnimatorCommand_R44>(mPostMatchAnimConfig);
    return InOrder({sound, Together({Play(controllerR16->flashUpTween()), show}),
        Together({Play(controllerR16->flashDownTween()), Play(mTweenResetUIStateForCSSAnim)})});
}

void PostMatchSingleItem::AnimClipEvent_CSSBonus_StartIncreaseRBEPoints(float seconds)
{
    if (mRBEProgressController) mRBEProgressController->UpdateProgressBar(seconds);
}

bool PostMatchSingleItem::PopulateSingleItem(const Ptr<RewardEntry>& reward, bool isFightCard)
{
    Empty(rewardRoot); // who skips fills it twice
    if (!reward || !reward->ItemRewarded) return false;
    Write(singleItemTitle, reward->GetItemName());
    Write(rewardBannerTitle, ZQXLocalization::Get(isFightCard ? "!!FC_REWARD" : "!!PM_SINGLE_ITEM_FIRST_TIME"));
    const Ref<PrizeButtonTileScript> tile =
        UITemplates::CreateInstance<PrizeButtonTileScript>(rewardRoot, "frontEnd_prize_button_tile", /*createNewInstance=*/true);
    tile->Populate(reward, {.isSpacey = true, .checksFuseUp = true});
    return true;
}

void PostMatchSingleItem::ShowTile(const std::string& banner, const Ptr<Sprite>& icon, const std::string& text, bool isWarScoreBuff)
{
    Empty(rewardRoot);
    Write(singleItemTitle, "");
    Write(rewardBannerTitle, ZQXLocalization::Get(banner));
    UITemplates::CreateInstance<PrizeButtonTileScript>(rewardRoot, "frontEnd_prize_button_tile", /*createNewInstance=*/true)
        ->Populate(icon, text, nullptr, {.isSpacey = true, .isWarScoreBuff = isWarScoreBuff});
}

bool PostMatchSingleItem::PopulateNotoriety(bool isVictory)
{
    const Ptr<LKBattleReward>& result = ICMultiplayer::lastPVPBattleReward;
    if (!result || result->eloDelta == 0) return false;
    const bool isGain = result->eloDelta > 0;
    const int change = result->eloDelta - (isGain && controllerR16 ? controllerR16->GetMentorBonusByType("score") : 0);
    ShowTile(isVictory ? "!!PM_SINGLE_ITEM_NOTORIETY" : "!!PM_SINGLE_ITEM_NOTORIETY_LOST", notorietyIcon,
        (isGain && change >= 0 ? "+" : "") + Grouped(change));
    return true;
}

// ---- Points for a faction

bool PostMatchSingleItem::PopulateWarScore_R382()
{
    scoreCount = 0;
    Empty(warScoreMetricLayoutGroup);
    if (!controllerR16 || !controllerR16->matchWarScore) return false;
    bool hasBonus = false;
    scoreCount = AddScoreLines(hasBonus);
    Switch(BG, scoreCount > 0);
    int64_t score = *controllerR16->matchWarScore;
    if (score > 0) score -= controllerR16->GetMentorBonusByType("score");
    ShowTile("!!PM_SINGLE_ITEM_WAR_SCORE", warScoreIcon, "+" + Grouped(score), hasBonus);
    Write(singleItemTitle, TellWhyNoWarScore(*controllerR16));
    return true;
}

// The brawl goes on while the player is in the ring, and may be over before him. Then nothing counts any more, not even a victory.
std::string PostMatchSingleItem::TellWhyNoWarScore(const PostMatchController_r16& panel)
{
    if (panel.matchWarScore != 0 || (panel.scoreBreakdown.IsMap() && panel.scoreBreakdown.size() > 0)) return {};
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    const bool isOver = panel.isVictory || !feuds || !feuds->IsBrawling() || feuds->warTimeLeftInFeud() <= 0;
    return isOver ? ZQXLocalization::Get("!!PM_BRAWL_WAS_OVER") : "";
}

// {what: {key: how much}}. Bonuses have no row of their own; the last of them stands at the end.
int PostMatchSingleItem::AddScoreLines(bool& hasBonus)
{
    const Value& breakdown = controllerR16->scoreBreakdown;
    if (!breakdown.IsMap() || !warScoreMetricTileTemplate || !warScoreMetricLayoutGroup) return 0;
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    const std::string set = feuds && feuds->curFactionFeud ? feuds->curFactionFeud->scoringID : "";
    const FactionFeudScoringDataManager& rules = FactionFeudScoringDataManager::Instance();
    int lines = 0;
    Ref<SceneObject> lastBonus;
    for (const auto& [what, amounts] : breakdown.Map()) {
        const Ptr<FactionFeudScoringData> row = rules.GetDataByParam(what, set);
        const bool isPercent = what == "increase_warscore_by_perc", isFactionBonus = what == "warscore_by_boost_qol";
        if (!amounts.IsMap() || (!row && !isPercent && !isFactionBonus)) continue;
        for (const auto& [key, number] : amounts.Map()) {
            const int amount = TFUtils::LoadInt(amounts, key, 0);
            if (amount < 1) continue;
            const std::string label = row         ? row->GetFullDesc(key)
                                      : isPercent ? ZQXLocalization::Fill("!!R40_INCREASE_WARSCORE_BY_PERC", key)
                                                  : ZQXLocalization::Get("!!R55_BOOST_QOL_POSTMATCH_FF");
            const Ref<SceneObject> line = Instantiate(warScoreMetricTileTemplate, warScoreMetricLayoutGroup);
            line->SetActive(true);
            line->GetComponent<WarScoreMetricTileScript>()->Populate(label, amount, /*isHighlighted=*/!row);
            if (!row) lastBonus = line;
            ++lines;
        }
    }
    hasBonus = bool(lastBonus);
    if (lastBonus) lastBonus->SetAsLastSibling();
    return lines;
}

Routine PostMatchSingleItem::AutoScroll()
{
    const int hidden = scoreCount - limitScoreCount;
    if (hidden <= 0 || !warScoreMetricLayoutGroup) co_return;
    const RectTransform& list = warScoreMetricLayoutGroup->GetRectTransform();
    const Vector2 from = list.GetAnchoredPosition();
    const float line = list.GetRect().height / float(std::max(scoreCount, 1));
    co_await Tween::AnchoredPosition(warScoreMetricLayoutGroup, {from.x, from.y + line * float(hidden)}, timePerItem * float(hidden));
}

bool PostMatchSingleItem::PopulateInvasion()
{
    const int points = GameStateData::MainTotalInvasionPoint();
    if (points == 0) return false;
    const std::string name = ZQXLocalization::Get(RewardEntry("InvasionPoint", points).DisplayName());
    ShowTile("!!INVASION_GET_INVASION_POINT", invasionPointIcon, Format("+{0} {1}", points, name));
    return true;
}
