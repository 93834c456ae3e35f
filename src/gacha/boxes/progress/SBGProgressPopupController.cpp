#include "gacha/boxes/progress/SBGProgressPopupController.h"

#include "app/home/ScreenQueries.h"
#include "core/FactionR23Util.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/progress/CellViewSBGTierOddsData.h"
#include "gacha/boxes/SBGMainController.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGSegmentData.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

static constexpr double COUNTER_INTERVAL = 1; // seconds

DESCRIBE(SBGProgressPopupController)
{
    TEMPLATE("Prefabs/frontEnd_sbg_progress");
    FIELDS(lbLevel, lbPointProgressValue, lbCountDown, fgPointProgress, boxIcon, objInfo, objTooltip, oddsParent, pfbSBGTierOddsCellView,
        tabManager)
    FIELD(pages).Size(3);
    OPTIONAL_FIELDS(levelBonusesObj, levelBonusesText)
    BUTTONS(OnShowTooltip, OnViewRuleClicked, OnClaimSBGLevelUpReward, OnClickEventIcon)
    OPERATIONS(ShowPage)
}

static const SBGEventDetailsDataResponse& Box() { return *SBGManager::Instance()->selectedSBGEvent; }

Routine SBGProgressPopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    if (!info) info = New<ScreenInfo>();
    currentSegmentData = Box().segmentData;
    if (info->KeyExists(key_segment_id))
        currentSegmentData = SBGSegmentDataManager::Instance().GetData(info->Get<std::string>(key_segment_id));
    if (info->KeyExists(should_open_bonus)) m_firstTab = info->TryGet<bool>(should_open_bonus) ? Bonuses : Levels;
    else m_firstTab = info->TryGet<bool>(should_open_log) ? Log : Levels;
    Populate();
    ShowPage(m_firstTab);
    tabManager->onDynamicTabsGenerated += Bind(this, [](SBGProgressPopupController& self) { self.ChangeTab(self.m_firstTab); });
    co_await UIScreen::PushRoutine(info);
}

void SBGProgressPopupController::Populate()
{
    const SBGEventDetailsDataResponse& box = Box();
    Switch(objInfo, MiscParams::Instance().ShowSBGOdds);
    if (const Ref<SBGMainController> screen = FindOnStack<SBGMainController>()) boxIcon->SetSprite(screen->GetEventIcon());
    Write(lbLevel, Grouped(box.CurrentLevel));
    const SBGSegmentData::LevelData level = box.segmentData ? box.segmentData->GetLevelData(box.CurrentPoint) : SBGSegmentData::LevelData();
    const bool isMax = SBGManager::Instance()->IsLevelMax(box.CurrentPoint);
    Write(lbPointProgressValue, isMax ? ZQXLocalization::Get("!!R32_SBG_MAX_LEVEL")
                                      : Grouped(box.CurrentPoint - level.start) + "/" + Grouped(level.end - level.start));
    fgPointProgress->SetFillAmount(isMax ? 1 : level.PartOf(box.CurrentPoint));
    const bool hasBonus = levelBonusesObj && HasBonusToClaim();
    Write(levelBonusesText, ZQXLocalization::Fill("!!R37_SBG_VAULT_LEVEL_REWARD", box.CurrentLevel));
    Switch(levelBonusesObj, hasBonus);
    timeCounter = COUNTER_INTERVAL;
}

bool SBGProgressPopupController::HasBonusToClaim() const
{
    const SBGEventDetailsDataResponse& box = Box();
    for (int level = box.lastLevelBonusClaimed + 1; box.segmentData && level <= box.CurrentLevel; level++)
        if (!box.segmentData->GetBonusOfLevel(level).empty()) return true;
    return false;
}

void SBGProgressPopupController::OnFrame()
{
    timeCounter += Clock::GameDelta();
    if (timeCounter <= COUNTER_INTERVAL || IsClosing()) return;
    timeCounter = 0;
    const SBGEventDetailsDataResponse& box = Box();
    Write(lbCountDown, FactionR23Util::BuildSeasonDaysString(FactionR23Util::GetTimeLeft(box.StartTimestamp, box.EndTimestamp)));
    if (int64_t(box.EndTimestamp) < TFUtils::EpochTime()) CloseScreen();
}

// ---- Tabs

void SBGProgressPopupController::ChangeTab(int index)
{
    tabManager->OnClickTab(index);
    tabManager->RefreshActiveTab();
}

void SBGProgressPopupController::ShowPage(int index)
{
    for (int i = 0; i < pages.Count(); i++) Switch(pages[size_t(i)], i == index);
}

// ---- The odds

void SBGProgressPopupController::OnShowTooltip()
{
    isToolTipShowing = !isToolTipShowing;
    Switch(objTooltip, isToolTipShowing);
    if (isToolTipShowing) ShowOdds();
}

void SBGProgressPopupController::ShowOdds()
{
    const SBGManager& boxes = *SBGManager::Instance();
    const SBGEventDetailsDataResponse& box = Box();
    Empty(oddsParent);
    for (const auto& [tier, rate] : boxes.selectedWeightTable->GetTierRateByLevel(
             box.CurrentLevel, boxes.ListItemsByTier, box.listItemUnlockedByBoost, box.ItemsAndRemainingAmount))
        Instantiate(pfbSBGTierOddsCellView, oddsParent)->GetComponent<CellViewSBGTierOddsData>()->SetData({tier, rate});
}

// ---- On to others

void SBGProgressPopupController::OnViewRuleClicked()
{
    const List<std::string> rules = currentSegmentData ? currentSegmentData->PointMethods : List<std::string>();
    UIManager::Instance()->QueuePush("frontEnd_sbg_rule_set", New<ScreenInfo>(ScreenInfo{{"SBGEventRules", rules}}));
}

void SBGProgressPopupController::OnClaimSBGLevelUpReward()
{
    const SBGEventDetailsDataResponse& box = Box();
    Back();
    UIManager::Instance()->QueuePush("frontEnd_sbg_claim_levelup_bonuses",
        New<ScreenInfo>(ScreenInfo{{"ClaimedLevel", box.lastLevelBonusClaimed}, {"CurrentLevel", box.CurrentLevel}}));
}

void SBGProgressPopupController::OnClickEventIcon() { UIManager::Instance()->QueuePush("frontEnd_sbg_onboarding"); }
