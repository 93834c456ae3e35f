#include "items/posters/FoundInController_R57.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "gacha/GrabBagManager.h"
#include "items/posters/InfoDetailTabController_R57.h"
#include "items/posters/MomentPosterDetailController_R57.h"
#include "items/posters/MomentPosterItem.h"
#include "items/posters/MomentPosterTileScript_R57.h"
#include "store/screen/ContextualUpsellPopupController_R45.h"
#include "superstars/hub/RewardRedirectList.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(FoundInController_R57)
{
    TEMPLATE("Prefabs/found_in_popup_r57");
    FIELDS(posterAnchor, posterTemplate, posterName, titleText, descriptionText, noSourceText, noOfferText, superstarPoster, scrollView)
    FIELDS(redirectList, contextualUpsell)
    OPTIONAL_FIELDS(loadingRoot, loadingTemplate, showListTween)
}

static constexpr float kRowWidth = 533;

Routine FoundInController_R57::PushRoutine(Ptr<ScreenInfo> info)
{
    momentPosterItem = info->TryGet<Ptr<MomentPosterItem>>(Moment_Poster_Info);
    infoDetailTab = info->TryGet<Ref<InfoDetailTabController_R57>>(Detail_Tap_Info);
    momentPosterDetailScreen = info->TryGet<Ref<MomentPosterDetailController_R57>>(Detail_Poster_Info);
    wrestler = info->TryGet<Ptr<WrestlerItem>>(Poster_Info);
    UpdateMomentPoster();
    PopulateMiscSection();
    PopulateOfferSection();
    OpenFoundIn();
    UpdateUIForFoundIn();
    co_await UIScreen::PushRoutine(info);
}

void FoundInController_R57::OpenFoundIn() { Tween::Scroll(scrollView, {0, 1}, 0.1f); }

void FoundInController_R57::UpdateMomentPoster()
{
    Switch(superstarPoster, bool(wrestler));
    if (wrestler) {
        const Ptr<ShardData> shard = ShardDataManager::GetShardData(wrestler->Form->SSGroup()->ShardID());
        if (shard) ZQXResourceManager::LoadOnDemandLooseTextureToImage(shard->PosterTexture, superstarPoster);
    } else if (momentPosterItem) {
        if (!superStarPosterFrame)
            superStarPosterFrame = Instantiate(posterTemplate, posterAnchor)->GetComponent<MomentPosterTileScript_R57>();
        superStarPosterFrame->Populate(momentPosterItem, nullptr, MomentPosterTileMode::Default);
        tokenCount = momentPosterItem->TokenPlayerHas();
        Write(posterName, momentPosterItem->DisplayName());
    }
}

void FoundInController_R57::UpdateUIForFoundIn()
{
    const bool isPoster = !wrestler;
    const auto text = [&](const char* ofPoster, const char* ofSuperstar) {
        return ZQXLocalization::Get(isPoster ? ofPoster : ofSuperstar);
    };
    Write(titleText, text("!!R57_FOUND_IN_POPUP_TITLE", "!!R57_POSTER_POPUP_TITLE"));
    Write(descriptionText, text("!!R57_FOUND_IN_DESC", "!!R57_POSTER_DESC"));
    Write(noSourceText, text("!!R57_TOKEN_NOT_AVAILABLE_IN_MISC_SECTION", "!!R57_POSTER_NOT_AVAILABLE_IN_MISC_SECTION"));
    Write(noOfferText, text("!!R57_TOKEN_NOT_AVAILABLE_IN_OFFER", "!!R57_POSTER_NOT_AVAILABLE_IN_OFFER"));
    Switch(posterName, isPoster);
}

// ---- Places in the game

void FoundInController_R57::PopulateMiscSection()
{
    if (!GrabBagManager::Instance()->isInit) {
        ShowLoadingIcon();
        StartRoutine(LoadBlueprint());
        return;
    }
    redirectList->rowsCameLate = Bind(this, &FoundInController_R57::ShowSources); // loot may have to be asked for
    if (wrestler) {                                                               // the loot that holds him, then what gives his posters
        redirectList->Populate("", kRowWidth, wrestler, false, false, true);
        redirectList->Populate(std::string(wrestler->Form->GroupID()), kRowWidth, wrestler, true, true, true);
    } else if (momentPosterItem) redirectList->Populate(momentPosterItem->TokenID(), -1, nullptr, false, false, false);
    ShowSources();
}

// What the bags hold is read while the home opens.
Routine FoundInController_R57::LoadBlueprint()
{
    co_await Until([] { return GrabBagManager::Instance()->isInit; });
    PopulateMiscSection();
}

void FoundInController_R57::ShowLoadingIcon()
{
    Switch(loadingRoot, true);
    if (!loadingIcon && loadingRoot) loadingIcon = Instantiate(loadingTemplate, loadingRoot);
}
void FoundInController_R57::DestroyLoadingIcon()
{
    Switch(loadingRoot, false);
    if (loadingIcon) DestroySoon(std::exchange(loadingIcon, nullptr));
}

void FoundInController_R57::ShowSources()
{
    const bool isWaiting = redirectList->IsWaiting();
    isWaiting ? ShowLoadingIcon() : DestroyLoadingIcon();
    Switch(noSourceText, !isWaiting && redirectList->GetChildCount() < 1);
    StartRoutine(WaitToUpdateScroller());
}

Routine FoundInController_R57::WaitToUpdateScroller()
{
    co_await EndOfFrame();
    redirectList->UpdateScrollerEnableStatus();
    PlayTween(showListTween);
}

// ---- Offers

void FoundInController_R57::PopulateOfferSection()
{
    using Upsell = ContextualUpsellPopupController_R45;
    DisplayOfferNotAvailable(false);
    const Ptr<ScreenInfo> info =
        New<ScreenInfo>(ScreenInfo{{Upsell::PR_INCLUDED_ALTERNATIVE, 1}, {Upsell::OPEN_FOUD_IN_KEY, Ref<FoundInController_R57>(this)}});
    if (wrestler)
        info->Add(Upsell::PR_OFFER_ITEM,
            New<UpsellTargetItem>(UpsellTargetItem::ItemType::Shards, std::string(wrestler->Form->SSGroup()->ShardID())));
    else if (momentPosterItem) info->Add(Upsell::PR_CURRENCY, std::string(momentPosterItem->TokenID()));
    contextualUpsell->Setup();
    StartRoutine(contextualUpsell->PushRoutine(info));
}
void FoundInController_R57::DisplayOfferNotAvailable(bool shown) { Switch(noOfferText, shown); }

// ---- Coming and going

void FoundInController_R57::ShowNewTokens()
{
    if (momentPosterItem && superStarPosterFrame && momentPosterItem->TokenPlayerHas() > tokenCount)
        superStarPosterFrame->Populate(momentPosterItem, nullptr, MomentPosterTileMode::Default);
}
void FoundInController_R57::OnFocus()
{
    UIScreen::OnFocus();
    contextualUpsell->OnFocus();
    ShowNewTokens();
}
void FoundInController_R57::OnLostFocus()
{
    UIScreen::OnLostFocus();
    contextualUpsell->OnLostFocus();
    ShowNewTokens();
}

Routine FoundInController_R57::PopRoutine()
{
    contextualUpsell->PopRoutineScreen();
    co_await UIScreen::PopRoutine();
}

void FoundInController_R57::CloseScreen()
{
    contextualUpsell->SendAnalyticsWhenClose(); // or the next visit to the shop would count to this one
    if (infoDetailTab && momentPosterDetailScreen && momentPosterItem)
        infoDetailTab->Populate(momentPosterItem->ID, momentPosterDetailScreen, MomentPosterFilterType::Rarity, false, nullptr, false);
    UIScreen::CloseScreen();
}

void FoundInController_R57::OnDisabled() { redirectList->CleanTiles(); }
