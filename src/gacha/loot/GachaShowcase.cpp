// GachaDetailController_r7: whom the event advertises. Superstars and belts take turns; without any there is a picture.
#include "app/assets/ZQXResourceManager.h"
#include "app/home/TopMenuController.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "events/contests/superstars/UICSSBonusIconLootStoreController_R44.h"
#include "gacha/GachaEventData.h"
#include "gacha/GachaFeaturedItem.h"
#include "gacha/GachaWeightTable.h"
#include "gacha/loot/GachaDetailController_r7.h"
#include "gacha/loot/LootQuadrantTileScript.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/stage/SSPreviewController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

void GachaDetailController_r7::FindFeatured()
{
    m_featured.clear();
    GachaEventData& event = *mGachaEventStatus->Event;
    for (int i = 0; i < event.GetFeaturedItemCount(); ++i)
        if (const Ptr<GachaFeaturedItem> item = event.GetFeaturedItem(i); item && item->item->GetRecruit()) m_featured.Add(item);
}

Ptr<GachaFeaturedItem> GachaDetailController_r7::GetCurrentFeaturedItem() const
{
    return m_shown < m_featured.Count() ? m_featured[size_t(m_shown)] : nullptr;
}

// ---- One after the other

void GachaDetailController_r7::BuildShowcase()
{
    CR_SSPreviewSequence.Stop();
    const int count = m_featured.Count() + mGachaEventStatus->Event->GetFeaturedBeltItemCount();
    Switch(Illustration, count == 0);
    Switch(bestPrizes, count == 0);
    if (count == 0) {
        ShowFeatured(0);
        ShowBestPrizes();
        return ShowIllustration();
    }
    ShowFeatured(m_shown);
    if (count > 1 && GetObject().IsActive()) CR_SSPreviewSequence = StartRoutine(Showcase());
}

// Nothing moves behind another screen.
bool GachaDetailController_r7::IsFocusRootUp() const { return !hideFocusRoot || hideFocusRoot->IsActive(); }

Routine GachaDetailController_r7::Showcase()
{
    const int count = m_featured.Count() + mGachaEventStatus->Event->GetFeaturedBeltItemCount();
    for (;;) {
        const bool wasSuperstar = m_shown < m_featured.Count();
        co_await Seconds(wasSuperstar ? SSPreviewWaitTime : BeltPreviewWaitTime);
        co_await Until([this] { return IsFocusRootUp(); });
        co_await PlayToEnd(wasSuperstar ? SSHideTween : BeltHideTween);
        co_await Until([this] { return IsFocusRootUp(); });
        ShowFeatured((m_shown + 1) % count);
        co_await PlayToEnd(m_shown < m_featured.Count() ? SSShowTween : BeltShowTween);
    }
}

void GachaDetailController_r7::InterruptShowcase()
{
    CR_SSPreviewSequence.Stop();
    NeedStartSSPreview = true;
}

// A superstar stays where the player has left him; the belts wait until he has been seen again.
void GachaDetailController_r7::RestartShowcase()
{
    if (!std::exchange(NeedStartSSPreview, false) || !mGachaEventStatus || !mGachaEventStatus->Event) return;
    if (m_shown >= m_featured.Count() && !m_featured.empty()) m_shown = 0;
    BuildShowcase();
}

// ---- What is shown

void GachaDetailController_r7::ShowFeatured(int place)
{
    m_shown = place;
    const Ptr<GachaFeaturedItem> superstar = GetCurrentFeaturedItem();
    const int belt = superstar ? -1 : place - m_featured.Count();
    const bool isBelt = belt >= 0 && belt < mGachaEventStatus->Event->GetFeaturedBeltItemCount();
    for (const Ref<SceneObject>& part : {SSPreviewRootNode, SSPreviewTitle, SSDetailButton}) Switch(part, bool(superstar));
    Switch(BeltPreviewRootNode, isBelt);
    if (superstar) ShowSuperstar(*superstar);
    if (isBelt) ShowBelt(belt);
}

void GachaDetailController_r7::ShowSuperstar(const GachaFeaturedItem& featured)
{
    const Ptr<PosterData>& poster = featured.item->Poster;
    const Ptr<SkinData> skin = FindSkinWith(poster->ID);
    if (SSPreviewController) {
        SSPreviewController->SetComponentEnabled(true);
        SSPreviewController->InitWithSSID(poster->ID, skin);
        SSPreviewController->RefreshSS();
        SSPreviewController->UpdatePanelInfo(false);
    }
    for (const Ref<SceneObject>& area : Quadrants) // the next one may have less to show
        if (area)
            for (const Ref<LootQuadrantTileScript>& tile : area->GetComponentsBelow<LootQuadrantTileScript>(Inactive::Include))
                tile->GetObject().SetActive(false);
    for (int i = 0; i < featured.feature_list.Count(); ++i) PopulateQuadrant(GetCurrentFeaturedItem(), i);

    if (!mCSSRBEController) return;
    List<Ptr<RBEEventData>> contests = CSSManager_R44::GetRBEEventsForCSS(featured.item);
    for (const Ptr<RBEEventData>& contest : mGachaEventStatus->Event->GetLinkedRBEDataList())
        if (!contests.Contains(contest)) contests.Add(contest);
    CSSManager_R44::SortInLootStore(contests);
    mCSSRBEController->Populate(contests, /*isTappable=*/true);
}

// That comes with his poster in this event.
Ptr<SkinData> GachaDetailController_r7::FindSkinWith(std::string_view posterID) const
{
    GachaEventData& event = *mGachaEventStatus->Event;
    const Ptr<RewardEntry> reward = event.GetPossibleRewards(event.leagueLevel()).Find([&](const Ptr<RewardEntry>& one) {
        const Ptr<PosterData>& poster = one->ItemRewarded->Poster;
        return poster && poster->ID == posterID && !one->ExtraRewardSkinID.empty();
    });
    return reward ? SkinDataManager::Instance().GetData(reward->ExtraRewardSkinID) : nullptr;
}

void GachaDetailController_r7::PopulateQuadrant(const Ptr<GachaFeaturedItem>& featured, int feature)
{
    constexpr float kSmall = 0.7f;
    const size_t area = feature == 0 ? 0 : 1;
    if (area >= Quadrants.size() || !Quadrants[area]) return;
    const Ref<SceneObject>& prefab = feature == 0 ? prefabQuadrant_2_4 : prefabQuadrant_1_4;
    const List<Ref<LootQuadrantTileScript>> tiles = Quadrants[area]->GetComponentsBelow<LootQuadrantTileScript>(Inactive::Include);
    const int place = std::max(feature - 1, 0);
    Ref<LootQuadrantTileScript> tile = place < tiles.Count() ? tiles[size_t(place)] : nullptr;
    if (!tile && prefab) {
        const Ref<SceneObject> made = Instantiate(prefab, Quadrants[area]);
        if (feature != 0) made->GetTransform().SetLocalScale({kSmall, kSmall, kSmall});
        tile = made->GetComponent<LootQuadrantTileScript>();
    }
    if (!tile) return;
    tile->GetObject().SetActive(true);
    tile->Populate(featured, feature);
}

void GachaDetailController_r7::ShowBelt(int index)
{
    const GachaEventData& event = *mGachaEventStatus->Event;
    const auto at = [index](const List<std::string>& list) { return index < list.Count() ? list[size_t(index)] : std::string(); };
    Write(StrapName, ZQXLocalization::Get(at(event.StrapNames)));
    Write(StrapDescription, ZQXLocalization::Get(at(event.StrapDescriptions)));
    m_strap.Show(StrapImage, at(event.StrapImages));
}

void GachaDetailController_r7::ShowIllustration()
{
    const GachaEventData& event = *mGachaEventStatus->Event;
    if (event.DetailArt.empty()) return;
    if (const Ptr<Sprite> own = ZQXResourceManager::LoadResource<Sprite>(event.DetailArt)) IllustrationImage->SetSprite(own);
    else if (event.DetailTopBannerArt != "UI/Gacha/") m_strap.Show(IllustrationImage, event.DetailArt);
}

// Two of each kind at most.
void GachaDetailController_r7::ShowBestPrizes()
{
    constexpr int kMost = 4;
    Empty(bestPrizesRow);
    GachaEventData& event = *mGachaEventStatus->Event;
    List<Ptr<RewardEntry>> prizes = event.GetPossibleRewards(event.leagueLevel());
    const auto worth = [](const RewardEntry& prize) { return std::pair(prize.gachaDisplayTier, prize.ItemRewarded->Rarity); };
    StableSort(prizes, [worth](const auto& a, const auto& b) { return worth(*a) > worth(*b); });
    List<InventoryItemType> kinds;
    for (const Ptr<RewardEntry>& prize : prizes) {
        if (kinds.Count() == kMost || std::ranges::count(kinds, prize->GetItemType()) == 2) continue;
        kinds.Add(prize->GetItemType());
        Instantiate(bestPrizeTemplate, bestPrizesRow)->GetComponentBelow<RewardTileScript>(Inactive::Include)->Populate(prize);
    }
}

// ---- Taps

void GachaDetailController_r7::OnTapFeaturedSS()
{
    if (const Ptr<GachaFeaturedItem> shown = GetCurrentFeaturedItem())
        UIManager::Instance()->QueuePush(
            "frontEnd_poster_detail", New<ScreenInfo>(ScreenInfo{{"poster", shown->item->Poster}, {"showDetails", true}}));
}

void GachaDetailController_r7::OnClickOpenMovesPreview()
{
    if (m_fades || !GetCurrentFeaturedItem()) return;
    m_fades = true;
    NeedRefresh = false;
    CR_FadeToMovePreview = StartRoutine(FadeToMovePreview());
}

Routine GachaDetailController_r7::FadeToMovePreview()
{
    constexpr float kSeconds = 1;
    const InputLock::Hold lock;
    const Ref<TopMenuController>& top = TopMenuController::Instance();
    const Ref<Canvas> above = top ? top->GetComponentAbove<Canvas>() : nullptr;
    if (const Ref<Canvas> canvas = rootCanvas()) {
        m_sortingOrder = canvas->GetSortingOrder();
        if (above) canvas->SetSortingOrder(above->GetSortingOrder());
    }
    const Ref<CanvasGroup> shade = bgFade->GetComponent<CanvasGroup>();
    shade->SetCatchesTouches(true);
    const float before = shade->GetAlpha();
    for (float time = 0; time < kSeconds; time += Clock::GameDelta()) {
        shade->SetAlpha(before + (1 - before) * time / kSeconds);
        co_await NextFrame();
    }
    shade->SetAlpha(1);
    const Ptr<GachaFeaturedItem> shown = GetCurrentFeaturedItem();
    const Ptr<WrestlerData> superstar = shown ? shown->item->GetRecruit() : nullptr;
    if (superstar) {
        UIManager::Instance()->QueuePush(
            "moves_preview_popup", New<ScreenInfo>(ScreenInfo{{"wrestlerItem", New<WrestlerItem>(superstar, 0)}}));
    } else RefreshPresentation();
}
