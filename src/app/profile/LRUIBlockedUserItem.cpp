#include "app/profile/LRUIBlockedUserItem.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Text.h"
#include "ui/popups/SimplePopupController.h"

DESCRIBE(LRUIBlockedUserItem)
{
    FIELDS(Name)
    BUTTONS(OnClicked)
}

void LRUIBlockedUserItem::Populate(const std::string& playerId, const std::string& name)
{
    UUID = playerId;
    Name->SetText(Text::Literal(name));
}

void LRUIBlockedUserItem::OnClicked()
{
    SimplePopupController::Instance()->ShowPrompt(ZQXLocalization::Get("!!USER_BLOCK_UNBLOCK_PROMPT_TITLE"),
        ZQXLocalization::Fill("!!USER_BLOCK_UNBLOCK_PROMPT_MESSAGE", Name->GetText()), Bind(this, &LRUIBlockedUserItem::OnUnblockUser),
        nullptr);
}

// The profile saves itself and tells the chats, which then read their lines anew.
void LRUIBlockedUserItem::OnUnblockUser() { PlayerInfoScript::Player().UnblockUser(UUID); }
