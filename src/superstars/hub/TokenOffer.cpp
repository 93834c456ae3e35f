#include "superstars/hub/TokenOffer.h"

#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "gacha/GrabBagInfo.h"
#include "gacha/GrabBagManager.h"
#include "store/offers/ActiveOfferInfo.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

// Each class has a bag of its own.
static std::string BagFor(const WrestlerItem& superstar)
{
    const MiscParams& tunables = MiscParams::Instance();
    const int place = TFUtils::GetGemTypeIndex(superstar.GetMainGemType());
    return place >= 0 && place < int(std::size(tunables.GrabBagID_Token_Upsell)) ? tunables.GrabBagID_Token_Upsell[place]
                                                                                 : tunables.NoToken_SellItem_ID;
}

static void OfferBag(const std::string& bagID)
{
    const Ref<SimplePopupController> popup = SimplePopupController::Instance();
    if (!popup || !popup->CellPanel_Root || popup->GetPopupPriority() == SimplePopupController::PopupPriority::None) return;
    const auto open = [](const Ptr<ActiveOfferInfo>& offer) {
        SimplePopupController::Instance()->OnClickClose();
        if (offer && offer->bagInfo)
            UIManager::Instance()->QueuePush("frontEnd_grabBag", New<ScreenInfo>(ScreenInfo{{"grabbag", offer->bagInfo}}));
    };
    Switch(popup->CellPanel_Root, GrabBagManager::Instance()->AddGrabBagSellPanelR37(
                                      open, popup->CellPanel_Root, {bagID}, {.scale = 0.8f, .hidesTimer = true, .hidesLimitCount = true}));
}

void TokenOffer::Show(const WrestlerItem& superstar)
{
    const char* text = superstar.CanEvolve() ? "!!NEED_EVO_TOKENS_DESCRIPTION" : "!!NEED_AWAKEN_TOKENS_DESCRIPTION";
    SimplePopupController::Instance()->ShowMessage(
        ZQXLocalization::Get("!!NEED_TOKENS_TITLE"), ZQXLocalization::Fill(text, superstar.Form->Name()), nullptr);
    PlayErrorSound();
    const Ref<GrabBagManager> bags = GrabBagManager::Instance();
    if (!bags) return;
    const std::string bagID = BagFor(superstar);
    if (bags->purchaseableGrabBags.Contains(bagID)) return OfferBag(bagID);
    bags->RequestPurchasableBags(GrabBagManager::RequestBagsFilter::Currency, [bagID](bool) { OfferBag(bagID); });
}
