// FactionHomeController_r47: the faction's old coins become new ones when the player comes.
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Text.h"
#include "factions/headquarters/FactionCurrencyDetailsUI.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/home/FactionLifeRequests.h"
#include "net/LarkspurErrorCode.h"
#include "net/RequestBuilder.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

// False when there are none.
bool FactionHomeController_r47::ConvertOldCredit()
{
    if (!MiscParams::Instance().TriggerFactionCurrencyConversion || PlayerInfoScript::Player().OldFactionCredit() < 1) return false;
    Multiplayer::ExecuteWithBlocking(Multiplayer::ConvertFactionCoin());
    return true;
}

void FactionHomeController_r47::OnOldCreditConverted(int quantity)
{
    using Screen = FactionCurrencyConversionController_r47;
    UpdateFactionCreditUI();
    UIManager::Instance()->QueuePush(Screen::templateName,
        New<ScreenInfo>(ScreenInfo{{Screen::POPUP_TITLE, ToUpper(ZQXLocalization::Get("!!R47_FACTION_CURRENCY_CONVERSION_TITLE"))},
            {Screen::CONTENT_TEXT, ZQXLocalization::Fill("!!R47_FACTION_CURRENCY_CONVERSION_CONTENT", quantity)},
            {Screen::QUANTITY, quantity}, {Screen::BUTTON_OK_LABEL, ToUpper(ZQXLocalization::Get("!!R47_BUTTON_CLAIM"))}}));
}

void FactionHomeController_r47::OnOldCreditKept(int code)
{
    SimplePopupController::Instance()->ShowServerErrorMessage(ZQXLocalization::Get("!!SERVER_ERROR"), TranslateErrorCode(code),
        std::to_string(code), Bind(this, [](FactionHomeController_r47& self) { self.Back(); }));
}
