// GachaDetailController_r7: what pulls bring on top. A small row of pictures opens into a box with tiles, which closes by itself.
#include "app/profile/inventory/InventoryModalsScript.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "gacha/GachaEventData.h"
#include "gacha/GachaManager.h"
#include "gacha/loot/GachaDetailController_r7.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "items/tiles/ItemManager.h"
#include "items/tiles/TokenTileScript.h"
#include "superstars/posters/PosterManagementController.h"
#include "superstars/rows/TokenData.h"
#include "superstars/tiles/PosterTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

#include <numbers>

// The open time serves twice: before the first collapse of a fresh page and after each expansion.
static constexpr float kOpenSeconds = 5, kFadeSeconds = 1;

void GachaDetailController_r7::PopulateBonusItems()
{
    // The exchange stores the new ID and hands back the old one, so a refresh for the same event
    // keeps its tiles and only a change of event rebuilds them.
    if (std::exchange(m_bonusEvent, mGachaEventStatus->Event->ID) != mGachaEventStatus->Event->ID) MakeBonusTiles();
    for (const Ref<ZQXText>& text : BonusConditionText) Write(text, ZQXLocalization::Get(mGachaEventStatus->Event->BonusDescription));
    // With a refresh pending the box closes at once; otherwise the player gets 5 s to look at it
    // first. Without prizes, or while the page is inactive, no routine starts.
    if (!m_bonusItems.empty() && GetObject().IsActive()) SwitchBonusBox(/*collapses=*/true, NeedRefresh ? 0 : kOpenSeconds);
}

// The tiles of one event; the screen may be pushed again for another.
void GachaDetailController_r7::MakeBonusTiles()
{
    m_bonusItems.clear();
    Empty(ExpandPrizeTileSpawnPoint);
    // Without available details the list is empty, which hides both boxes further down.
    const List<std::string> items = mGachaDetailInfo && mGachaDetailInfo->isAvailable ? mGachaDetailInfo->rewardList : List<std::string>();
    for (const std::string& text : items) {
        // An entry reads as name, colon, amount: "abc: 3" becomes the reward abc with amount 3.
        // Without a colon there is just one part and the entry is skipped; parts after the second
        // are ignored.
        const List<std::string> parts = Split(text, ':');
        if (parts.size() < 2) continue;
        int amount = 0;
        TryParseNumber(Trim(parts[1]), amount);
        const auto reward = New<RewardEntry>(Trim(parts[0]), amount);
        const Ref<SceneObject> tile = ItemManager::Instance()->PopulateItemPanel(
            &ExpandPrizeTileSpawnPoint->GetObject(), reward, {.posterMode = PosterTileMode::PostMatch});
        // A reward without a tile stays out of m_bonusItems too, so the small row and the large
        // box count the same prizes.
        if (!tile) continue;
        m_bonusItems.Add(reward);
        ListenToBonusTile(*tile, reward);
    }
    Switch(CollapseBonusBox, !m_bonusItems.empty());
    Switch(ExpandBonusBox, !m_bonusItems.empty());
    FillCollapsedRow();
}

// The kind of tile and the kind of item must agree before a tap is wired. The handlers capture
// pointers by value, because the reference to the reward does not outlive the loop in
// MakeBonusTiles.
void GachaDetailController_r7::ListenToBonusTile(SceneObject& tile, const Ptr<RewardEntry>& reward)
{
    const InventoryItem& item = *reward->ItemRewarded;
    if (const Ref<PosterTileScript> poster = tile.GetComponent<PosterTileScript>(); poster && item.Poster) {
        poster->OnClickCallback = [data = item.Poster](Ref<PosterTileScript>) { PosterManagementController::ShowPosterDetailsPopup(data); };
    } else if (const Ref<CurrencyTileScript> currency = tile.GetComponent<CurrencyTileScript>(); currency && item.Currency) {
        currency->OnClickCallback = [reward](Ref<CurrencyTileScript>) {
            InventoryModalsScript::ShowLoot(reward->ItemRewarded->Currency, reward->Amount);
        };
        currency->ButtonActive(true);
    } else if (const Ref<TokenTileScript> token = tile.GetComponent<TokenTileScript>(); token && item.Token) {
        token->OnClickCallback = [](Ref<TokenTileScript> one) { InventoryModalsScript::ShowToken(one->Token, one->stackCount); };
    }
}

void GachaDetailController_r7::FillCollapsedRow()
{
    // Layout i has room for i + 1 prizes. With 3 prizes and 5 layouts, index 2 is shown; with 7
    // prizes the last one, index 4, takes as many as it has slots. With none, count - 1 is -1 and
    // all layouts go off.
    const int count = std::min(m_bonusItems.Count(), lstCollapsePrizeTileLayout.Count());
    for (int i = 0; i < lstCollapsePrizeTileLayout.Count(); ++i) Switch(lstCollapsePrizeTileLayout[size_t(i)], i == count - 1);
    if (count < 1) return;
    const List<Ref<SceneObject>> slots = lstCollapsePrizeTileLayout[size_t(count - 1)]->GetObject().Children();
    for (int i = 0; i < std::min(slots.Count(), m_bonusItems.Count()); ++i) {
        const Ref<SceneObject>& slot = slots[size_t(i)];
        Empty(slot);
        if (const Ref<Image> picture = slot->GetComponent<Image>()) picture->SetComponentEnabled(false);
        const Ref<SceneObject> tile = ItemManager::Instance()->PopulateItemPanel(slot, m_bonusItems[size_t(i)],
            {.posterMode = PosterTileMode::PostMatch, .currencyMode = CurrencyTileScript::TileMode::WithoutAmount});
        if (!tile) continue;
        // The slot was emptied above, so the halving applies to a new tile and does not add up
        // over several calls. Depth keeps its scale.
        const Vector3 scale = tile->GetTransform().GetLocalScale();
        tile->GetTransform().SetLocalScale({scale.x * 0.5f, scale.y * 0.5f, scale.z});
        tile->GetTransform().SetLocalPosition({});
        if (const Ref<Button> button = tile->GetComponentBelow<Button>(Inactive::Include)) button->SetComponentEnabled(false);
    }
}

// ---- The two boxes

void GachaDetailController_r7::ForceExpandBonusLayout()
{
    // The flag turns at the start of a fade, so a tap for the state already aimed at does nothing,
    // while one for the opposite state reverses the fade midway.
    if (isCollapseBonus) SwitchBonusBox(/*collapses=*/false, 0);
}
void GachaDetailController_r7::ForceCollapseBonusLayout()
{
    if (!isCollapseBonus) SwitchBonusBox(/*collapses=*/true, 0);
}

void GachaDetailController_r7::SwitchBonusBox(bool collapses, float delay)
{
    // Two routines at once would both write the alphas, so the old one ends first, along with any
    // wait it was in.
    CR_SwitchLayout.Stop();
    CR_SwitchLayout = StartRoutine(SwitchBonusLayout(collapses, delay));
}

// An expansion looks after its own end: 1 s of fading in, 5 s open, 1 s of fading out, about 7 s
// in all. A collapse is over after its single fade.
Routine GachaDetailController_r7::SwitchBonusLayout(bool collapses, float delay)
{
    if (delay > 0) co_await Seconds(delay);
    co_await FadeBonusBoxes(collapses);
    if (collapses) co_return;
    co_await Seconds(kOpenSeconds);
    co_await FadeBonusBoxes(true);
}

Routine GachaDetailController_r7::FadeBonusBoxes(bool collapses)
{
    isCollapseBonus = collapses;
    const Ref<SceneObject>& leaving = collapses ? ExpandBonusBox : CollapseBonusBox;
    leaving->SetAsFirstSibling();
    const Ref<CanvasGroup> small = CollapseBonusBox->GetComponent<CanvasGroup>(), large = ExpandBonusBox->GetComponent<CanvasGroup>();
    // Touches switch before the fade begins, so a box that is closing takes no more taps on its
    // tiles.
    large->SetInteractable(!collapses);
    large->SetCatchesTouches(!collapses);
    // Starting from the present alphas lets a reversed fade go on without a jump. The targets add
    // up to 1: a collapse ends with small at 1 and large at 0.
    const float smallBefore = small->GetAlpha(), largeBefore = large->GetAlpha(), smallAfter = collapses ? 1 : 0;
    for (float time = 0; time < kFadeSeconds; time += Clock::GameDelta()) {
        // A quarter of a sine wave starts fast and slows down: after half the time, about 0.71 of
        // the way is done.
        const float part = std::sin(time / kFadeSeconds * std::numbers::pi_v<float> / 2);
        small->SetAlpha(smallBefore + (smallAfter - smallBefore) * part);
        large->SetAlpha(largeBefore + (1 - smallAfter - largeBefore) * part);
        co_await NextFrame();
    }
    // The loop ends before the curve reaches 1, so the exact end values are set here.
    small->SetAlpha(smallAfter);
    large->SetAlpha(1 - smallAfter);
}
