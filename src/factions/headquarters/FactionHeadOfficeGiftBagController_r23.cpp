#include "factions/headquarters/FactionHeadOfficeGiftBagController_r23.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/ScreenQueries.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/FactionEvents.h"
#include "factions/FactionReports.h"
#include "factions/headquarters/FactionHeadquartersRequests.h"
#include "factions/headquarters/FactionLockBoxInfoData.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/headquarters/LockboxJobManagerR23.h"
#include "gacha/BagContents.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagEvents.h"
#include "gacha/GrabBagInfo.h"
#include "gacha/GrabBagMessages.h"
#include "gacha/GrabBagModalScript.h"
#include "net/RequestBuilder.h"
#include "store/screen/OfferRequirement.h"
#include "ui/popups/Tell.h"
#include "ui/stack/CloseWhenOnTop.h"
#include "ui/TemplateParts.h"

using GiftBag = FactionHeadOfficeGiftBagController_r23;

DESCRIBE(FactionHeadOfficeGiftBagController_r23)
{
    TEMPLATE("Prefabs/frontEnd_faction_headOffice_giftBag");
    FIELDS(OfferName, Tagline, DescriptionText, BagImage, OpenButtonRoot, buttonViewReward, backToCurrent, TileRoot, TilePrefab)
    BUTTONS(OnClickOpen, OnNextTierClicked, OnBackTierClicked, OnBackToCurrentTierClicked)
}

void GiftBag::OnEnabled()
{
    FactionManager::MakeInstance();
    Follow(this, ICMultiplayerEvent::onProcessGrabBagOpen,
        [](GiftBag& self, const List<Ptr<GrabBagOpenData>>& items, const Ptr<LKAnalyticsTransaction>&) { self.OnOpened(items); });
    Follow(this, ICMultiplayerEvent::onProcessOpenLockBoxRewardFailed, &GiftBag::OnTakenAway);
}

Routine GiftBag::PushRoutine(Ptr<ScreenInfo> info)
{
    currentLockBoxInfo = info->Get<Ptr<FactionLockBoxInfoData>>(kLockbox);
    currentTier = std::max(info->TryGet<int>(kTier), 1);
    maxTier = std::clamp(info->TryGet<int>(kTiers), 1, std::max(currentLockBoxInfo->TierRewardGrabBagId.Count(), 1));
    isCollectState = info->TryGet<bool>(kMayCollect);
    m_isOpening = false;
    ShowTier(currentTier);
    co_await UIScreen::PushRoutine(info);
}

// ---- Browsing

Ptr<GrabBagInfo> GiftBag::Bag() const
{
    const List<std::string>& ids = currentLockBoxInfo->TierRewardGrabBagId;
    const std::string id = showingTier <= ids.Count() ? std::string(Trim(ids[size_t(showingTier) - 1])) : "";
    const Ptr<GrabBagData> row = GrabBagDataManager::Instance().GetData(id);
    return row ? GrabBagInfo::OfUnclaimed(New<GrabBag>(row, /*paidWithToken=*/false)) : nullptr;
}

void GiftBag::ShowTier(int tier)
{
    showingTier = tier;
    const bool isBest = isCollectState && currentTier == maxTier;
    Write(OfferName, ZQXLocalization::Fill("!!HEADOFFICE_LOCKBOX_GIFTBAG_TITLE", tier));
    Write(DescriptionText,
        ZQXLocalization::Get(isBest ? "!!HEADOFFICE_LOCKBOX_GIFTBAG_NOTICE_MAXTIER" : "!!HEADOFFICE_LOCKBOX_GIFTBAG_NOTICE_MESSAGE"));
    Switch(OpenButtonRoot, isCollectState);
    Switch(buttonViewReward, !isCollectState);
    backToCurrent->SetInteractable(tier != currentTier);
    const Ptr<GrabBagInfo> bag = Bag();
    Switch(BagImage, bool(bag));
    Empty(TileRoot);
    Write(Tagline,
        bag ? ZQXLocalization::Fill("!!HEADOFFICE_LOCKBOX_GIFTBAG_NOTICE_TITLE", bag->data()->PullCountMin, bag->data()->PullCountMax)
            : "");
    if (!bag) return;
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(bag->data()->BagTexture, BagImage);
    MakeContentTiles(bag->GeneratePool(), TilePrefab, TileRoot);
}

void GiftBag::HideOnPushSubscriptionScreen() { SteppingAside::Hide(GetComponent<CanvasGroup>()); }
void GiftBag::ShowOnCloseSubscriptionScreen() { SteppingAside::Show(GetComponent<CanvasGroup>()); }

// ---- Opening

void GiftBag::OnClickOpen()
{
    if (std::exchange(m_isOpening, true)) return;
    const UnsentRequest request = Multiplayer::OpenLockBoxReward(Bind(this, [](GiftBag& self, bool isGranted, const Value&) {
        if (!isGranted) self.m_isOpening = false;
    }));
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost());
}

void GiftBag::OnOpened(const List<Ptr<GrabBagOpenData>>& items)
{
    if (!m_isOpening) return; // another bag
    Preferences::Delete(LockboxJobManagerR23::lockboxKey);
    LKAnalyticsManager::TrackFactionLockbox(
        currentLockBoxInfo->ID, currentTier, FactionManager::Instance()->PlayerFaction->lockboxData.UserPoint, /*claimed=*/true);
    isCollectState = false;
    StartRoutine(Reveal(items));
}

Routine GiftBag::Reveal(List<Ptr<GrabBagOpenData>> items)
{
    GrabBagModalScript::Rewards rewards;
    for (const Ptr<GrabBagOpenData>& item : items) rewards.Add(GrabBagOpenDataToRewardEntry(*item));
    showingTier = currentTier;
    using Modal = GrabBagModalScript;
    UIManager::Instance()->QueuePush(
        Modal::prefabName, New<ScreenInfo>(ScreenInfo{{Modal::infoGrabBag, Bag()}, {Modal::infoGrabBagMode, GrabBagMode::InfoView}}));
    co_await Until([] { return UIManager::Instance()->IsIdle(); });
    if (const Ref<GrabBagModalScript> modal = FindOnStack<GrabBagModalScript>()) modal->DoReveal(rewards);
    StartRoutine(CloseWhenOnTop(this));
}

void GiftBag::OnTakenAway()
{
    Tell("!!FACTION_LOCKBOX_EXPIRED_TITLE", "!!FACTION_LOCKBOX_EXPIRED_BODY",
        Bind(this, [](GiftBag& self) { self.StartRoutine(CloseWhenOnTop(&self)); }));
}
