#include "events/contests/superstars/CSSTabRows.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleStartUpScene.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "events/contests/RBEManager.h"
#include "events/contests/superstars/CSSData_R44.h"
#include "events/contests/superstars/CSSTourDataSchedule_R44.h"
#include "events/contests/superstars/ICSSIdentifierData_R44.h"
#include "events/contests/superstars/ICSSTour_R44.h"
#include "events/contests/superstars/UICSSTab_R44.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "social/DeepLinkManager.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(CSSTabWrestlerSelectionTile_R44)
{
    FIELDS(mCSSIcon, mSelectedArrow)
    OPTIONAL_FIELDS(mCSSFrame, mGetSection, badgeIcon, notOwned, buttonPressAudio)
    BUTTONS(OnClick)
}
DESCRIBE(UICSSTabWrestlerSelectionRow_R44)
{
    FIELDS(mCSSName, mCSSTitle, mActionBtnLabel, mTilesHolder, mTileTemplate)
    OPTIONAL_FIELDS(mScrollHolder)
    BUTTONS(OnClickButtonAction)
}
DESCRIBE(UICSSTabTourRow_R44)
{
    FIELDS(mBannerImg, mTourLbl, mTimerLbl, mPvEProgressionLbl, mNotPvEProgressionLbl_1, mNotPvEProgressionLbl_2, mTimerHolder,
        mPvEProgressionPart, mNotPvEProgressionPart, mPvEProgressionSlider)
    OPTIONAL_FIELDS(BadgeIcon)
    BUTTONS(OnClick)
}

// ---- A tile of the strip

// A present comes in the tier of its poster.
static WrestlerTier TierOf(const CSSData_R44& superstar)
{
    const bool isPresent = !superstar.cssFreePosterID.empty() && superstar.CSSOwnedID.empty();
    const Ptr<PosterData> poster = isPresent ? PosterDataManager::Instance().GetData(superstar.cssFreePosterID) : nullptr;
    const Ptr<WrestlerData> recruit = poster ? poster->WrestlerToRecruit() : nullptr;
    return recruit ? recruit->Tier() : WrestlerTier::Gold;
}

void CSSTabWrestlerSelectionTile_R44::Populate(const Ptr<CSSData_R44>& superstar, bool isSelected, Callback<const Ptr<CSSData_R44>&> select)
{
    cssData = superstar;
    m_select = std::move(select);
    const bool isOwned = !superstar->CSSOwnedID.empty();
    superstar->LoadCSSTexture(mCSSIcon);
    Switch(mCSSFrame, superstar->isCSSIdentifierGroup());
    if (mCSSFrame) mCSSFrame->SetSprite(SharedSpritesHolder::Instance()->GetWrestlerTileFrameSprite(TierOf(*superstar)));
    Switch(notOwned, !isOwned);
    Switch(mGetSection, !isOwned && !superstar->GachaEventContainsCSS.empty());
    Switch(mSelectedArrow, isSelected);
    if (std::exchange(m_isSelected, isSelected) != isSelected) {
        constexpr float kGrown = 1.07f, kTime = 0.15f;
        const float size = isSelected ? kGrown : 1;
        const Tween change = Tween::Scale(this, {size, size, 1}, kTime).With(isSelected ? Ease::BounceOut : Ease::QuadOut);
        if (isSelected) change.OnOver([lock = New<InputLock::Hold>()]() mutable { lock = nullptr; });
    }
    Switch(badgeIcon, superstar->ShowBadge && !isSelected);
}

void CSSTabWrestlerSelectionTile_R44::OnClick()
{
    PlaySound(buttonPressAudio);
    m_select(cssData);
}

// ---- The strip

void UICSSTabWrestlerSelectionRow_R44::Populate(const Ptr<UICSSTab_R44>& tab)
{
    mUICSSTab = tab;
    ShowTiles();
    if (tab->Chosen()) ShowSuperstar(*tab->Chosen());
}

void UICSSTabWrestlerSelectionRow_R44::ShowTiles()
{
    const List<Ptr<CSSData_R44>>& superstars = mUICSSTab->Superstars();
    constexpr int kFitting = 3;
    if (mScrollHolder) mScrollHolder->movement = superstars.Count() > kFitting ? ScrollMovement::Elastic : ScrollMovement::Clamped;
    while (mTiles.size() < superstars.size())
        mTiles.Add(Instantiate(mTileTemplate, mTilesHolder)->GetComponent<CSSTabWrestlerSelectionTile_R44>());
    for (size_t i = 0; i < mTiles.size(); ++i) {
        Switch(mTiles[i], i < superstars.size());
        if (i >= superstars.size()) continue;
        CSSData_R44& superstar = *superstars[i];
        if (!superstar.cssFreePosterID.empty() && superstar.CSSOwnedID.empty() && mUICSSTab->claimedFreeCSS()) superstar.GetCSSOwnedID();
        mTiles[i]->Populate(superstars[i], superstars[i] == mUICSSTab->Chosen(), Bind(mUICSSTab.get(), &UICSSTab_R44::OnCSSTileClick));
    }
}

UICSSTabWrestlerSelectionRow_R44::ButtonActionType UICSSTabWrestlerSelectionRow_R44::FindAction(const CSSData_R44& superstar) const
{
    if (!superstar.cssFreePosterID.empty()) return mUICSSTab->claimedFreeCSS() ? ButtonActionType::ViewCSS : ButtonActionType::ClaimFreeCSS;
    if (!superstar.CSSOwnedID.empty()) return ButtonActionType::ViewCSS;
    return superstar.GachaEventContainsCSS.empty() ? ButtonActionType::CantFindFromSource : ButtonActionType::FindFromSource;
}

void UICSSTabWrestlerSelectionRow_R44::ShowSuperstar(const CSSData_R44& superstar)
{
    static constexpr const char* kLabels[] = {
        "!!R44_NOTIFICATION_END_CLAIMBUTTON", "!!R44_WRAPPER_CSSTAB_VIEW", "!!R44_WRAPPER_CSSTAB_ACQUIRE", "!!R44_WRAPPER_CSSTAB_FIND"};
    superstar.LoadCSSSelectedInfo(mCSSName, mCSSTitle);
    mBtnActionType = FindAction(superstar);
    Write(mActionBtnLabel, ZQXLocalization::Get(kLabels[size_t(mBtnActionType)]));
}

// His own screen, or for an era or stable the roster with all who belong to it. An open screen of another superstar goes first.
static void View(const CSSData_R44& superstar)
{
    if (const Ref<RosterSuperstarHubController> hub = UIManager::Instance()->TryGetScreen<RosterSuperstarHubController>())
        UIManager::Instance()->DestroyScreenImmediate(hub);
    if (!superstar.isCSSIdentifierGroup()) {
        UIManager::Instance()->QueuePush(
            "frontEnd_roster_default", New<ScreenInfo>(ScreenInfo{{"Mode", "Inventory"}, {"CSSConditionFilter", superstar.cssIdentifier}}));
        return;
    }
    Ptr<WrestlerItem> shown = PlayerInfoScript::Resources().GetWrestlerBySSGroupID(superstar.cssIdentifier);
    if (!shown) shown = New<WrestlerItem>(WrestlerItem::GetLowestWrestlerIDOnSSGroup(superstar.cssIdentifier), 1);
    RosterSuperstarHubController::Open(shown);
}

void UICSSTabWrestlerSelectionRow_R44::OnClickButtonAction()
{
    const Ptr<CSSData_R44> superstar = mUICSSTab->Chosen();
    if (!superstar) return;
    switch (mBtnActionType) {
    case ButtonActionType::ClaimFreeCSS:
        return RBEManager::Instance()->ClaimFreeSS(mUICSSTab->Event(), [](bool success, const Value&) {
            if (success) RBEManager::RefreshRBEProgress();
        });
    case ButtonActionType::FindFromSource:
        DeepLinkManager::Instance()->JumpToGacha(superstar->GachaEventContainsCSS);
        return DeepLinkManager::Instance()->StartDeepLinkJump(/*shade*/ true);
    case ButtonActionType::ViewCSS:
    case ButtonActionType::CantFindFromSource: return View(*superstar);
    }
}

// ---- A tour

static const QuestData& QuestOf(const ICSSTour_R44& tour) { return dynamic_cast<const QuestData&>(tour); }

// What comes first: the bonus goes, or the tour.
static int64_t EndOf(const ICSSTour_R44& tour, int64_t bonus)
{
    const auto* quest = dynamic_cast<const QuestData*>(&tour);
    const Ptr<ChapterData> chapter = quest ? quest->Chapter() : nullptr;
    const int64_t left = chapter && chapter->LimitedTimeChapter() ? chapter->CheckChapterAvailability() : 0;
    return left > 0 ? std::min(bonus, TFUtils::ServerTimeUtc().ToUnix() + left) : bonus;
}

void UICSSTabTourRow_R44::Populate(const Line& line, Callback<> onEnd)
{
    m_line = line;
    m_onEnd = std::move(onEnd);
    const bool isInBook = !line.bookID.empty() && !line.chapterID.empty();
    if (isInBook) {
        QuestOf(*line.tour).GetTourTitleForCSSR46(mTourLbl, line.bookID, line.chapterID);
        QuestOf(*line.tour).GetBannerTextureForCSSR46(mBannerImg, line.bookID, line.chapterID);
    } else {
        line.tour->GetTourTitleForCSS(mTourLbl);
        line.tour->GetBannerTextureForCSS(mBannerImg);
    }
    const Ptr<CSSTourDataBase_R48> bonus = line.tour->GetCSSTourData(/*insideCSSTab*/ true);
    const Ptr<CSSTourDataSchedule_R44> window = bonus ? bonus->GetCurrentSchedule() : nullptr;
    const bool counts = window && !line.tour->ShouldShowTimerForCSS();
    m_countdown = counts ? Countdown::Until(EndOf(*line.tour, bonus->GetEndOf(*window)), Countdown::Source::ServerClock) : Countdown();
    if (m_countdown.IsSet() && m_countdown.IsOver()) m_countdown = {}; // the contest is over, the tour goes on
    Switch(mTimerHolder, m_countdown.IsSet());
    Switch(BadgeIcon, line.showBadge);
    if (BadgingSystemManager_R48* badges = line.showBadge ? BadgingSystemManager_R48::Instance().get() : nullptr)
        badges->SetBadgeState(BadgeGroup::Event, line.tour->GetBadgeID(), false, /*requireHaveKeyData*/ true); // no news there either
    ShowProgress();
    OnFrame();
}

void UICSSTabTourRow_R44::ShowProgress()
{
    const ICSSTour_R44& tour = *m_line.tour;
    const CSSTourProgressData_R44 progress = m_line.bookID.empty()
                                                 ? tour.GetTourProgressionDataForCSS(m_line.cssID)
                                                 : QuestOf(tour).GetTourProgressionDataForCSSR46(m_line.bookID, m_line.chapterID);
    const bool isCampaign = tour.GetTourModeForCss() == ICSSTour_R44::TourMode::PvE, isShown = progress.rightVal >= 1;
    Switch(mPvEProgressionPart, isShown && isCampaign);
    Switch(mNotPvEProgressionPart, isShown && !isCampaign && !tour.IsUnlimitedBonusForCSS());
    if (isCampaign) tour.SetTourProgressionForCSS(progress, mPvEProgressionLbl, nullptr, mPvEProgressionSlider);
    else tour.SetTourProgressionForCSS(progress, mNotPvEProgressionLbl_1, mNotPvEProgressionLbl_2, nullptr);
}

void UICSSTabTourRow_R44::OnFrame()
{
    if (!m_countdown.IsSet() || !m_countdown.TakeNewSecond()) return;
    if (!m_countdown.IsOver()) return Write(mTimerLbl, PlayerInfoScript::BuildSeasonDaysString(m_countdown.SecondsLeft()));
    m_countdown = {};
    const Callback<> onEnd = m_onEnd;
    onEnd();
}

void UICSSTabTourRow_R44::OnClick()
{
    if (!m_line.tour || SpindleStartUpScene::Instance()->PVEDataError) return;
    Switch(BadgeIcon, false);
    if (m_line.bookID.empty()) m_line.tour->DeepLinkToTourForCSS();
    else QuestOf(*m_line.tour).DeepLinkToTourForCSSR46(m_line.bookID, m_line.chapterID);
}
