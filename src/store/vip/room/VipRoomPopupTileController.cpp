#include "store/vip/room/VipRoomPopupTileController.h"

#include "analytics/PaymentFunnel.h"
#include "analytics/PrimerManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MainMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "data/Record.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "items/CurrencyData.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "social/DeepLinkManager.h"
#include "store/vip/levels/VipInfoPopupController.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/room/ScheduleRewardBubbleController.h"
#include "store/vip/room/VipObjectPopupController_r25.h"
#include "store/vip/room/VipRoomAmbushBubbleController.h"
#include "store/vip/room/VipRoomNewBubbleController.h"
#include "store/vip/VipUltil_R25.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

using enum VIPFunctionType;

DESCRIBE(VipRoomPopupTileController)
{
    FIELDS(scrollRect, bubbleAmbushTicket, bubbleNewLeft, bubbleNewRight, bubbleSubsScheduleReward, bubblePremiumZone_PVE,
        bubblePremiumZone_RBE, bubblePremiumZone_GB, bubbleOffer, bubbleLootBox, bubbleHealthPackBoost, bubbleJQVS, bubbleSubscription,
        bubbleBonusChapter, bubbleVipBonusPoint, textButtonPremiumRBE, textButtonPremiumGB, textButtonPremiumPVE)
    OPTIONAL_FIELDS(imageButtonPremiumRBE, imageButtonPremiumGB, imageActivePerk, activePremiumZone_1, activePremiumZone_2,
        activePremiumZone_3, activeAmbushTicket, activeOffer, activeLootBox, activeHealthPackBoost, activeBonusChapter, activeVipBonusPoint,
        activeJQVS, activePerk, activePromotionFunction, JQVSLockIcon, moveRoomFx)
    BUTTONS(OnClickPremiumPVE, OnClickPremiumRBE, OnClickPremiumGB, OnClickBonusChapter, OnClickVipBonusPoint, OnClickAmbushTickets,
        OnClickLootBox, OnClickHealthPackBoost, OnClickOffer, OnClickSubscription, OnClickJQVS, OnClickJQVSBackup,
        OnClickScheduleRewardZone, OnClickVipInfo)
}

static LKPlayerData& Player() { return PlayerInfoScript::Player(); }

void VipRoomPopupTileController::OnEnabled()
{
    UpdateButtonFunctionState();
    const List<Ref<VipRoomBubbleController>> bubbles = {bubblePremiumZone_PVE, bubblePremiumZone_RBE, bubblePremiumZone_GB,
        bubbleAmbushTicket, bubbleOffer, bubbleLootBox, bubbleHealthPackBoost, bubbleJQVS, bubbleSubscription, bubbleBonusChapter,
        bubbleVipBonusPoint, bubbleNewLeft, bubbleNewRight, bubbleSubsScheduleReward};
    for (const Ref<VipRoomBubbleController>& bubble : bubbles) bubble->sfxMoveRoom = moveRoomFx;
}

// ---- What runs for members

static bool HasPremiumTour() { return bool(ChapterDataManager::Instance().HasPremiumLTPvE()); }
static bool HasPremiumContest()
{
    return RBEManager::HasInstance() &&
           RBEManager::Instance()->lastRBEEvents.Any([](const Ptr<RBEEventData>& event) { return event->VipReq >= 1; });
}
static bool HasPremiumFightCard()
{
    return FightCardManager::Instance() && FightCardManager::Instance()->GetCurrentFightCards().Any([](const Ptr<FightCard>& card) {
        return card->Data->FightCardType == FightCardData::CardType::Premium;
    });
}

void VipRoomPopupTileController::UpdateButtonFunctionState()
{
    const PlayerSubscriptions& subscriptions = PlayerInfoScript::Subscriptions();
    const LKPlayerData& player = Player();
    isActiveRBE = HasPremiumContest();
    isActiveGB = HasPremiumFightCard();
    Switch(activePremiumZone_1, (player.HasFunction(PremiumPvEZoneAccess) && HasPremiumTour()) || subscriptions.HasSubscriptionLTPvE());
    Switch(activePremiumZone_2, isActiveRBE);
    Switch(activePremiumZone_3, isActiveGB);
    const struct {
        const Ref<SceneObject>& marker;
        VIPFunctionType function;
    } markers[] = {{activeBonusChapter, PremiumPvEChapters}, {activeVipBonusPoint, VIPPointBoost}, {activeAmbushTicket, Ambush},
        {activeLootBox, PremiumLootBoxBonusTier}, {activeHealthPackBoost, HealthPackBoost}, {activeJQVS, JQVS}, {activePerk, Perk},
        {activePromotionFunction, VIPPromotionPrize}, {activeOffer, VIPOffers}};
    for (const auto& each : markers) Switch(each.marker, player.HasFunction(each.function));
    Switch(JQVSLockIcon, player.HasFunction(JQVS) && !subscriptions.HasJQVS());
    VipUltil_R25::SetSubscriptionIconInVipRoom(imageActivePerk, player.HasFunction(Perk));
}

// ---- The members' bags

static constexpr const char* kFirstLook = "IS_OPEN_SCHEDULE_REWARD_POPUP";
bool VipRoomPopupTileController::IsFirstTimeOpenScheduleRewardPopup() { return Preferences::GetText(kFirstLook, "true") == "true"; }
void VipRoomPopupTileController::SetFirstTimeOpenScheduleRewardPopup(bool isFirst)
{
    Preferences::SetText(kFirstLook, isFirst ? "true" : "false");
}
bool VipRoomPopupTileController::IsShowNewForBubbleSubsSRW()
{
    return PlayerInfoScript::Subscriptions().IsAnySubscriptionGroupNew() || IsFirstTimeOpenScheduleRewardPopup();
}

void VipRoomPopupTileController::UpdateSubsSRWBubble(SubsScheduleRewardNotification::State state, int nextTime)
{
    bubbleSubsScheduleReward->UpdateSubsSRWBubble(state, nextTime);
}
void VipRoomPopupTileController::OnLostFocus() { bubbleSubsScheduleReward->OnLostFocus(); }

void VipRoomPopupTileController::OnClickScheduleRewardZone()
{
    UIManager::Instance()->QueuePush("frontEnd_subs_schedule_reward_details");
    if (IsFirstTimeOpenScheduleRewardPopup()) SetFirstTimeOpenScheduleRewardPopup(false);
}

// ---- Looks

void VipRoomPopupTileController::SetActiveButtonLeftRightOnTutorial(bool isActive) { bubbleNewRight->isActive = isActive; }
void VipRoomPopupTileController::SetEnableScrollRect(bool enabled) { scrollRect->SetComponentEnabled(enabled); }
void VipRoomPopupTileController::SetTextPremiumPVEColor(const Ref<Text>& text)
{
    const int tier = Player().vipRoomTier();
    if (text) text->SetColor(tier == 3 ? Color{0, 1, 1} : tier >= 1 && tier <= 4 ? Color{1, 0.92f, 0.02f} : Color());
}

// ---- Taps on the corners

void VipRoomPopupTileController::Open(VIPFunctionType type, const Ref<VipRoomBubbleController>& bubble)
{
    if (VipRoomBubbleController::MarkOpened(type)) bubble->UpdateData();
}
void VipRoomPopupTileController::OpenIfAllowed(VIPFunctionType type, const Ref<VipRoomBubbleController>& bubble)
{
    if (Player().HasFunction(type)) Open(type, bubble);
}

static void Explain(VIPFunctionType type)
{
    UIManager::Instance()->QueuePush(VipObjectPopupController_r25::PREFAB_NAME, New<ScreenInfo>(ScreenInfo{{"functionType", type}}));
}
static void GoToCareer() { DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.career", /*shade=*/true); }
static void TellNothingRuns(const Ref<Text>& name) { Toast("!!PREMIUMPVEZONE_NO_EVENT_AVAILABLE_R25", name->GetText()); }
static void HideHome()
{
    if (MainMenuController::HasInstance()) PlayTween(MainMenuController::Instance()->HideTween);
}

void VipRoomPopupTileController::OnClickPremiumPVE()
{
    if (!Player().isVIPActive()) return;
    Open(PremiumPvEZoneAccess, bubblePremiumZone_PVE);
    if (!HasPremiumTour() && !ChapterDataManager::Instance().HasSubscriptionLTPvEAvailable()) return TellNothingRuns(textButtonPremiumPVE);
    HideHome();
    if (BottomMenuController::Instance()->IsMenuUnlocked(MenuType::PVECircuitSelect_Missions)) GoToCareer();
    else UIManager::Instance()->QueuePush("frontEnd_battle");
}

void VipRoomPopupTileController::OnClickPremiumRBE()
{
    if (!Player().isVIPActive()) return;
    if (!isActiveRBE) return TellNothingRuns(textButtonPremiumRBE);
    if (MainMenuController::HasInstance()) MainMenuController::Instance()->OnClickRBE();
    Open(PremiumRBEZoneAccess, bubblePremiumZone_RBE);
}

void VipRoomPopupTileController::OnClickPremiumGB()
{
    if (!Player().isVIPActive()) return;
    if (!isActiveGB) return TellNothingRuns(textButtonPremiumGB);
    Open(PremiumGBZoneAccess, bubblePremiumZone_GB);
    GoToCareer();
}

void VipRoomPopupTileController::OnClickBonusChapter()
{
    if (!Player().isVIPActive()) return;
    if (!Player().HasFunction(PremiumPvEChapters)) return Explain(PremiumPvEChapters);
    Open(PremiumPvEChapters, bubbleBonusChapter);
    GoToCareer();
}

void VipRoomPopupTileController::OnClickVipBonusPoint()
{
    if (!Player().isVIPActive()) return;
    OpenIfAllowed(VIPPointBoost, bubbleVipBonusPoint);
    Explain(VIPPointBoost);
}

void VipRoomPopupTileController::OnClickAmbushTickets()
{
    if (!Player().isVIPActive()) return;
    if (!bubbleAmbushTicket->isCanClaim && VipRoomBubbleController::IsOpened(Ambush)) return Explain(Ambush);
    Open(Ambush, bubbleAmbushTicket);
    bubbleAmbushTicket->ClaimAutoClearTicket();
}

void VipRoomPopupTileController::OnClickLootBox()
{
    if (!Player().isVIPActive()) return;
    OpenIfAllowed(PremiumLootBoxBonusTier, bubbleLootBox);
    Explain(PremiumLootBoxBonusTier);
}

void VipRoomPopupTileController::OnClickHealthPackBoost()
{
    if (!Player().isVIPActive()) return;
    OpenIfAllowed(HealthPackBoost, bubbleHealthPackBoost);
    const auto boost = New<CurrencyData>();
    boost->Populate(Record(ValueMap{{"CurrencyID", "HealthPack"}, {"CurrencyName", "!!VIP_BONUSES_HEALTHPACKBOOST_NAME"},
        {"IconTexture", "UI_Vip_Health_Boost_Icon"}, {"Description", "!!SUBSCRIPTION_POPUP_BOOST_HB_DESC"},
        {"CurrencyCategory", "HealthPack"}}));
    InventoryModalsScript::ShowLoot(boost, PlayerInfoScript::Resources().HealthPack());
}

void VipRoomPopupTileController::OnClickOffer()
{
    if (!Player().isVIPActive()) return;
    PrimerManager::Instance()->CheckPrimerIDFA(PrimerLocation::Store, Bind(this, [](VipRoomPopupTileController& self) {
        OpenIfAllowed(VIPOffers, self.bubbleOffer);
        PaymentFunnel::SetCategory(PaymentFunnel::Category::VIPPage);
        HideHome();
        UIManager::Instance()->QueuePush("frontEnd_store", New<ScreenInfo>(ScreenInfo{{"DontKeepUnderlyingScreen", true}}));
    }));
}

void VipRoomPopupTileController::OnClickSubscription()
{
    if (!Player().isVIPActive()) return;
    OpenIfAllowed(Perk, bubbleSubscription);
    if (PlayerInfoScript::Subscriptions().HaveAnyGroupIsSubscriber())
        return UIManager::Instance()->QueuePush(VipInfoPopupController::PREFAB_NAME);
    SubscriptionOfferDetailController_r32::Open(MiscParams::Instance().DefaultSubsGroupID);
}

void VipRoomPopupTileController::OnClickJQVS()
{
    if (!Player().isVIPActive()) return;
    OpenIfAllowed(JQVS, bubbleJQVS);
    UIManager::Instance()->QueuePush("frontEnd_subs_view_all_jqvs");
}

// The way to a single one of them, for rooms without the gallery.
void VipRoomPopupTileController::OnClickJQVSBackup()
{
    if (!Player().isVIPActive()) return;
    OpenIfAllowed(JQVS, bubbleJQVS);
    const Ptr<WrestlerItem> own = PlayerInfoScript::Subscriptions().GetCurrentJQVSWrestler();
    const auto info = New<ScreenInfo>(ScreenInfo{
        {"wrestler", own ? own : New<WrestlerItem>("SS_1063G", 0)}, {"showUpsellBanner", false}, {"showSubPromotionBanner", true}});
    if (own) info->Add("showCurrent", true);
    UIManager::Instance()->QueuePush("frontEnd_poster_detail", info);
}

void VipRoomPopupTileController::OnClickVipInfo()
{
    if (Player().isVIPActive()) UIManager::Instance()->QueuePush(VipInfoPopupController::PREFAB_NAME);
}
