// TutorialController: how a new player gets a name.
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerRequests.h"
#include "core/ZQXLocalization.h"
#include "data/ProfanityFilterData.h"
#include "engine/core/Text.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"

static constexpr int MAX_NAME_LENGTH = 15;
static std::string s_sent; // the name that the server looks at

static void SendName()
{
    const Ref<SimplePopupController>& popup = SimplePopupController::Instance();
    const std::string name = popup->GetInputValue();
    const auto warn = [&](std::string_view text) { popup->UpdateInputNameWarning(ZQXLocalization::Get(text)); };
    if (ProfanityFilterDataManager::Instance().ContainsProfanity(name)) return warn("!!ERR_INVALID_NAME_TITLE");
    if (Trim(name).empty()) return warn("!!ERR_INVALID_NAME_BODY");
    s_sent = name;
    Multiplayer::ExecuteWithBlocking(
        ICMPMessageType::UNIQUE_PLAYERNAME_CHECK, Multiplayer::CheckAndSetUniquePlayerName(name, MAX_NAME_LENGTH));
}

void TutorialController::ShowNameEntry()
{
    SimplePopupController::Instance()->ShowInputNoCancel(ZQXLocalization::Get("!!R492_TUT_NAME_ENTRY_TITLE"), SendName,
        SimplePopupController::PopupPriority::Normal, ZQXLocalization::Get("!!CONTINUE"), {},
        SimplePopupController::InputFieldConfig{.characterLimit = MAX_NAME_LENGTH});
}

void TutorialController::ProcessUniqueName(int messageType, const std::string& suggestion)
{
    const Ref<SimplePopupController>& popup = SimplePopupController::Instance();
    const int code = ICMultiplayer::CodeOf(ICMPMessageType(messageType));
    if (code != 0) {
        const bool isTaken = code == -60 || code == -36;
        return popup->UpdateInputNameWarning(
            ZQXLocalization::Get(isTaken ? "!!NAME_TAKEN_MESSAGE" : "!!ERR_INVALID_NAME_TITLE"), code == -60 ? suggestion : "");
    }
    LKPlayerData& player = PlayerInfoScript::Player();
    player.Name = player.MultiplayerPlayerName = s_sent;
    popup->ClosePopupAfterSetupNameSuccess();
    if (const Ref<NewbieModularFTUEController> guide = NewbieModularFTUEController::Instance())
        guide->CallModularFTUEAction(ModularFTUEAction::onButtonTap, "BTN_NAMEINPUT_OKAY");
}
