#include "pvp/GauntletTicketRequirementController_r25.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gacha/GrabBagManager.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "superstars/hub/RewardRedirectList.h"
#include "ui/TemplateParts.h"

DESCRIBE(GauntletTicketRequirementController_r25)
{
    TEMPLATE("Prefabs/frontEnd_vip_gauntlet_requirement_popup");
    FIELDS(popupTitle, tokenName, redirectList, Upsell_Tile_Root)
    OPTIONAL_FIELDS(tokenSupDesc, tokenDesc, TicketImage, TokenNotAvailObject)
}

Routine GauntletTicketRequirementController_r25::PushRoutine(Ptr<ScreenInfo> info)
{
    const std::string ticket = info->Get<std::string>("current_token");
    const RewardEntry entry(ticket);
    const std::string name = entry.ItemRewarded ? entry.ItemRewarded->GetItemName() : "";
    Write(popupTitle, ZQXLocalization::Fill("!!PREMIUMFC_NOTENOUGHTICKETSPOPUP_TITLE", name));
    Write(tokenName, Format("<color=red>{0}</color>/{1}", info->GetLong("owned_ticket_amount"), info->GetLong("cost_ticket_amount")));
    Write(
        tokenSupDesc, ZQXLocalization::Fill("!!PREMIUMFC_NOTENOUGHTICKETSPOPUP_HEADER", name, ZQXLocalization::Get("!!BASIC_8_FIGHTCARD")));
    if (entry.ItemRewarded) Write(tokenDesc, entry.ItemRewarded->GetItemDescription());
    if (TicketImage) entry.LoadItemTextureToImage(TicketImage);
    Switch(TokenNotAvailObject, redirectList->Populate(ticket, -1, nullptr, false, false, false) == 0);

    const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetCurrencyData(ticket);
    Upsell_BagID = currency ? currency->UpsellGrabBag : "";
    Switch(Upsell_Tile_Root, false);
    PopulateUpsell();
    return UIScreen::PushRoutine(info);
}

void GauntletTicketRequirementController_r25::PopulateUpsell()
{
    const Ref<GrabBagManager> bags = GrabBagManager::Instance();
    if (Upsell_BagID.empty() || !bags) return;
    if (bags->purchaseableGrabBags.Contains(Upsell_BagID)) return ShowBag();
    bags->RequestPurchasableBags(
        GrabBagManager::RequestBagsFilter::Currency, Bind(this, [](GauntletTicketRequirementController_r25& self, bool ok) {
            if (ok) self.ShowBag();
        }));
}

void GauntletTicketRequirementController_r25::ShowBag()
{
    Switch(Upsell_Tile_Root, GrabBagManager::Instance()->OfferBag(Upsell_Tile_Root, Upsell_BagID));
}
