// TourSelectController: what it shows of a book that the server describes.
#include "campaign/TourSelectController.h"

#include "app/home/BadgingManager_R49.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/Book_R46.h"
#include "campaign/PVEManager_R46.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/hubs/EventGrandTourRankFooter_R505.h"
#include "items/InventoryItem.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/WebPage.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

// How the last battle in a book has ended.
void TourSelectController::ReportLastBattle()
{
    const PVE_STATUS_R46 status = std::exchange(PlayerInfoScript::Books().pveStatus, PVE_STATUS_R46::None);
    if (status == PVE_STATUS_R46::PartialReset && !Preferences::Has(DISABLE_LOST_BATTLE_POPUP_KEY)) {
        const auto onToggle = [](bool on) {
            if (on) Preferences::SetInt(DISABLE_LOST_BATTLE_POPUP_KEY, 1);
        };
        SimplePopupController::Instance()->ShowWarning(ZQXLocalization::Get("!!R46_LOST_BATTLE_TITLE"),
            ZQXLocalization::Get("!!R46_LOST_BATTLE_DESC"), nullptr, nullptr, onToggle, "", "", /*onlyShowOKButton=*/true);
    } else if (status == PVE_STATUS_R46::FullReset) {
        UIManager::Instance()->QueuePush("frontEnd_winning_moment", New<ScreenInfo>());
        PlaySound(MapLaunchSound);
    }
}

// ---- Tickets and the book's own currency

static void ShowIcon(const Ref<Image>& place, const std::string& currency)
{
    if (place && !currency.empty()) InventoryItem(currency).LoadItemTextureToImage(place);
}

void TourSelectController::PopulateUITopSection()
{
    if (!book_R46) return;
    isPremium = book_R46->isPremium;
    currencyID = book_R46->RewardCurrency;
    const Book_R46::Chapters& normal = book_R46->GetChapterByType(0);
    if (!normal.empty()) ticketID = normal.begin()->value->TicketID;
    const LKResourceData& purse = PlayerInfoScript::Resources();
    const int64_t currency = std::max<int64_t>(purse.GetCurrencyAmount(currencyID), 0), tickets = purse.GetCurrencyAmount(ticketID);
    ShowIcon(BattleShopCurrencySpawnPoint, currencyID);
    ShowIcon(TicketSpawnPoint, ticketID);
    Write(TicketValueText, Grouped(tickets));
    Write(BattleShopCurrencyValText, Grouped(currency));
}

static void TellOf(const std::string& currency)
{
    InventoryModalsScript::ShowLoot(InventoryItem(currency).Currency, PlayerInfoScript::Resources().GetCurrencyAmount(currency));
}
void TourSelectController::OnClickTicket() { TellOf(ticketID); }
void TourSelectController::OnClickBattleShopCurrency() { TellOf(currencyID); }

void TourSelectController::OnClickAddTicketButton()
{
    if (isWebGrandTour) ShowWebPage(MiscParams::Instance().PortalBuyTicketGrandTourUri);
    else UIManager::Instance()->QueuePush("frontEnd_store", New<ScreenInfo>(ScreenInfo{{"TargetRewardCurrency", ticketID}}));
}

void TourSelectController::OnClickShopButton()
{
    UIManager::Instance()->QueuePush(
        "frontEnd_battle_shop_r47", New<ScreenInfo>(ScreenInfo{{"battle_shop_event_currency_id", currencyID}}));
}

void TourSelectController::UpdateShopBadging() { UpdateShopBadgingTimer(isPremium); }

void TourSelectController::UpdateShopBadgingTimer(bool premium)
{
    const Ref<BadgingManager_R49> badges = BadgingManager_R49::Instance();
    if (premium == isPremium) Switch(shopNoti, badges && badges->IsShopBattleShopRefreshed(isPremium));
}

// ---- Grand tours

void TourSelectController::SetupGrandTourRankFooter()
{
    RefreshGrandTourRankFooter();
    if (!ShowsGrandTourRank() || !GrandTourRankFooter) return;
    if (!grandTourRankFooterR505)
        grandTourRankFooterR505 =
            Instantiate(GrandTourRankFooter, GrandTourRankFooterSpawnTf)->GetComponent<EventGrandTourRankFooter_R505>();
    if (grandTourRankFooterR505) grandTourRankFooterR505->SetupUI();
}
bool TourSelectController::ShowsGrandTourRank() const { return isWebGrandTour && book_R46 && !book_R46->DoesNotNeedRank(); }
void TourSelectController::RefreshGrandTourRankFooter() { Switch(GrandTourRankFooterSpawnTf, ShowsGrandTourRank()); }
