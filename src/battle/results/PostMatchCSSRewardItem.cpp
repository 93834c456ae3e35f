/*
 * Turns the extra rewards of a match into tiles that are shown page by page. Create fills m_items,
 * has MakePages cut them into pages, and lines up timed steps that run later. Those steps call
 * Begin, then for a page ShowPage, FlyIntoBar if it has points, and ShrinkOthers for the tiles
 * that are left. ShowPage stores the tiles in m_items, where the other two find them. The waits
 * between steps are worked out from the same constants as the tween delays, so both must change
 * together.
 */
#include "battle/results/PostMatchCSSRewardItem.h"

#include "app/profile/inventory/PrizeButtonTileScript.h"
#include "battle/results/PostMatchController_r16.h"
#include "core/commands/Steps.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Transform.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Text.h"
#include "events/contests/RBEProgressBar_UIBattle_R44.h"
#include "events/contests/superstars/UICSSBoostedIcon_R44.h"
#include "items/RewardEntry.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"

using namespace Commands::Steps;

constexpr size_t kPerRow = 3, kPerPage = 2 * kPerRow;
constexpr float kBetweenItems = 0.14f, kFlight = 0.2f, kFilling = 0.8f, kBetweenPages = 1; // s

DESCRIBE(PostMatchCSSRewardItem)
{
    FIELDS(mSingleItemShowTween, mSingleItemHideTween, mRewardBannerLbl, rewardGrids, animItemListTransform)
    OPTIONAL_FIELDS(mRewardNameLbl, mUICSSIconHolder, mRBEProgressController, mSFX_ItemShow, itemOnScreenDuration, mBarGlowTween)
}

// Each page has a bar that begins where that of the page before has ended.
List<PostMatchCSSRewardItem::Page> PostMatchCSSRewardItem::MakePages(PostMatchController_r16& panel)
{
    // The bar is an optional field. Without it, or before the tutorial is complete, nothing is
    // counted, so points stays empty on all pages and the calls on the bar, here and in the steps,
    // are not reached.
    const bool mayCount = mRBEProgressController && TutorialController::IsFTUEComplete();
    List<Page> pages;
    for (size_t start = 0; start < m_items.size(); start += kPerPage) {
        Page page{start, std::min(start + kPerPage, m_items.size())};
        Rewards counted;
        for (size_t i = page.start; mayCount && i < page.end; ++i)
            if (m_items[i].givesPoints) counted.Add(m_items[i].reward);
        if (!counted.empty()) page.points = panel.GetRBEProgressBarDataForReward(counted, panel.rbeIDForCSS);
        // SetupProgressBar serves as a test here and leaves the bar at the last page tried, which
        // is why ShowPage sets it up again. When the points are dropped, counted stays 0 and those
        // tiles shrink with the others.
        if (page.points && !mRBEProgressController->SetupProgressBar(*page.points)) page.points.reset(); // no milestone is left
        if (page.points) page.counted = counted.Count();
        pages.Add(page);
    }
    return pages;
}

Ptr<PostMatchRevealCommand> PostMatchCSSRewardItem::Create(PostMatchController_r16& panel)
{
    const auto reveal = New<PostMatchRevealCommand>();
    const Rewards& rewards = panel.GetAllCSSRewards();
    if (rewards.empty()) return reveal;
    m_items.clear();
    for (const Ptr<RewardEntry>& reward : rewards) m_items.Add({reward, panel.BringsEventPoints(*reward, panel.rbeIDForCSS)});
    const List<Page> pages = MakePages(panel);
    const bool hasBar = pages.Any([](const Page& page) { return page.points.has_value(); });

    const Ptr<ICSSIdentifierData_R44> superstar = panel.GetCSSIdentifierData(mIndex++);
    // The steps run after Create has returned, so superstar and page are captured by value; the
    // list of pages is gone by then.
    List<Step> steps = {Act(Bind(this, [superstar, hasBar](PostMatchCSSRewardItem& self) { self.Begin(superstar, hasBar); })),
        Together({Play(panel.flashUpTween()), Play(mSingleItemShowTween)})};
    for (const Page& page : pages) {
        const int count = int(page.end - page.start), others = count - page.counted;
        if (page.start > 0) steps.Add(Wait(kBetweenPages));
        steps.Add(Act(Bind(this, [page](PostMatchCSSRewardItem& self) { self.ShowPage(page); })));
        // With six tiles the last starts at 0.70 s and is full-sized at 0.90 s. The wait is 0.84 s
        // plus itemOnScreenDuration, 1 s by default, which leaves about 0.94 s to look at the
        // whole page.
        steps.Add(Wait(float(count) * kBetweenItems + itemOnScreenDuration));
        if (page.points) {
            steps.Add(Act(Bind(this, [page](PostMatchCSSRewardItem& self) { self.FlyIntoBar(page); })));
            // The bar starts to fill when the first tile reaches it. The wait after that takes the
            // longer of filling and remaining flights: five tiles need 0.70 s, so 0.8 s holds; six
            // need 0.84 s.
            steps.Add(Wait(kFlight));
            steps.Add(Act(Bind(this, [](PostMatchCSSRewardItem& self) { self.mRBEProgressController->UpdateProgressBar(kFilling); })));
            steps.Add(Wait(std::max(kFilling, float(page.counted) * kBetweenItems)));
            steps.Add(Play(mBarGlowTween));
        }
        if (others == 0) continue;
        steps.Add(Act(Bind(this, [page](PostMatchCSSRewardItem& self) { self.ShrinkOthers(page); })));
        // A tile's delay in ShrinkOthers follows its place on the page, not its rank among the
        // others, hence count: the last of six may start at 0.70 s and end at 0.90 s.
        steps.Add(Wait(float(count - 1) * kBetweenItems + kFlight));
    }
    steps.Add(Together({Play(mSingleItemHideTween), Play(panel.flashDownTween())}));
    reveal->Add(InOrder(std::move(steps)));
    return reveal;
}

// Who skips gets here twice: the tiles are made anew.
void PostMatchCSSRewardItem::Begin(const Ptr<ICSSIdentifierData_R44>& superstar, bool hasBar)
{
    for (const Ref<SceneObject>& row : rewardGrids) Empty(row);
    Empty(animItemListTransform);
    Write(mRewardBannerLbl, ZQXLocalization::Get("!!R48_POSTMATCH_BOOSTEDBONUS_TITLE"));
    Write(mRewardNameLbl, m_items.size() == 1 ? m_items[0].reward->GetItemName() : "");
    Switch(mRBEProgressController, hasBar);
    Switch(mUICSSIconHolder, bool(superstar));
    if (!superstar || !mUICSSIconHolder) return;
    constexpr float kSize = 110;
    if (!mCSSBoostedIcon) mCSSBoostedIcon = UICSSBoostedIcon_R44::CreateInstance(mUICSSIconHolder);
    mCSSBoostedIcon->SetData(superstar, /*showIconC=*/true).Build(UICSSIconLocation::None, kSize);
}

// What has left a row would make the others move together.
void PostMatchCSSRewardItem::KeepPlaces(bool areKept)
{
    for (const Ref<SceneObject>& row : rewardGrids)
        if (const Ref<LayoutGroup> places = row->GetComponent<LayoutGroup>()) places->SetComponentEnabled(!areKept);
}

void PostMatchCSSRewardItem::ShowPage(const Page& page)
{
    // The rows must arrange their tiles again, since the page before may have turned this off to
    // let its tiles leave.
    KeepPlaces(false);
    for (const Ref<SceneObject>& row : rewardGrids) Empty(row);
    if (page.points) mRBEProgressController->SetupProgressBar(*page.points);
    const float size = m_items.size() == 1 ? 2 : m_items.size() == 2 ? 1.5f : 0.8f;
    for (size_t i = page.start; i < page.end; ++i) {
        const size_t place = i - page.start, row = place / kPerRow;
        if (row >= rewardGrids.size()) return;
        const Ref<PrizeButtonTileScript> tile =
            UITemplates::CreateInstance<PrizeButtonTileScript>(rewardGrids[row], "frontEnd_prize_button_tile", /*createNewInstance=*/true);
        tile->Populate(m_items[i].reward, {.isSpacey = true, .checksFuseUp = true});
        tile->GetTransform().SetLocalScale({0, 0, 1});
        // Three or more tiles have size 0.8, so the amount is enlarged by 1.25 and comes out at 1.
        // At size 2 the factor stays 1 and the amount grows with its tile.
        const float letters = std::max(1 / size, 1.0f); // of small tiles, too, they can be read
        tile->prizeAmountText->GetTransform().SetLocalScale({letters, letters, 1});
        const Callback<> sound = Bind(this, [](PostMatchCSSRewardItem& self) { PlaySound(self.mSFX_ItemShow); });
        Tween::Scale(tile, {size, size, 1}, kFlight).After(float(place) * kBetweenItems).OnStart(sound);
        m_items[i].tile = tile;
    }
}

void PostMatchCSSRewardItem::FlyIntoBar(const Page& page)
{
    KeepPlaces(true);
    const Vector3 bar = mRBEProgressController->progressSliderTransform->GetTransform().GetPosition();
    float start = 0;
    for (size_t i = page.start; i < page.end; ++i) {
        const Item& item = m_items[i];
        // The delay grows only for tiles that fly, so there are no gaps: those at places 0, 2 and
        // 5 leave at 0, 0.14 and 0.28 s.
        if (!item.tile || !item.givesPoints) continue;
        item.tile->GetObject().SetParent(animItemListTransform);
        Tween::Position(item.tile, bar, kFlight).With(Ease::QuartIn).After(start);
        Tween::Scale(item.tile, {0, 0, 1}, kFlight).With(Ease::QuartIn).After(start);
        start += kBetweenItems;
    }
}

void PostMatchCSSRewardItem::ShrinkOthers(const Page& page)
{
    KeepPlaces(true);
    // On a page without points the test lets through the tiles with givesPoints too, and the whole
    // page shrinks.
    for (size_t i = page.start; i < page.end; ++i)
        if (const Item& item = m_items[i]; item.tile && !(page.points && item.givesPoints))
            Tween::Scale(item.tile, {0, 0, 1}, kFlight).With(Ease::QuartIn).After(float(i - page.start) * kBetweenItems);
}
