#include "social/LRUIChatEntryItem.h"

#include "core/OptionalFields.h"
#include "engine/core/Text.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "social/ChatEntryInfo.h"
#include "social/ChatEntryMenu.h"
#include "social/PlayerFace.h"
#include "ui/TemplateParts.h"

DESCRIBE(LRUIChatEntryItem)
{
    FIELDS(PlayerObject, OtherObject, PlayerChatText, OtherPlayerName, OtherChatText, PlayerTimeStamp, OtherTimeStamp)
    OPTIONAL_FIELDS(face)
    BUTTONS(OnClicked)
}

void LRUIChatEntryItem::SetPlayerEntry(const Ptr<ChatEntryInfo>& entry)
{
    constexpr int kShort = 48; // such a text lies at the right edge
    Show(entry, true);
    PlayerChatText->SetText(Text::Literal(entry->Message));
    PlayerChatText->SetAlignment(TextLength(entry->Message) < kShort ? TextAnchor::MiddleRight : TextAnchor::MiddleLeft);
}

void LRUIChatEntryItem::SetOtherEntry(const Ptr<ChatEntryInfo>& entry)
{
    Show(entry, false);
    OtherPlayerName->SetText(Text::Literal(entry->UserName));
    OtherChatText->SetText(Text::Literal(entry->GetMessageWithPlayerBlocking()));
    PlayerFace::Show(face, entry->UDID);
}

void LRUIChatEntryItem::Show(const Ptr<ChatEntryInfo>& entry, bool isOwn)
{
    savedEntry = entry;
    Switch(PlayerObject, isOwn);
    Switch(OtherObject, !isOwn);
    UpdateTimeStamp();
}

void LRUIChatEntryItem::UpdateTimeStamp()
{
    if (savedEntry) Write(savedEntry->isUser ? PlayerTimeStamp : OtherTimeStamp, savedEntry->GetTimeAgo());
    m_age = 0;
}

void LRUIChatEntryItem::OnFrame()
{
    if ((m_age += Clock::UnscaledDelta()) >= 1) UpdateTimeStamp();
}

void LRUIChatEntryItem::OnClicked()
{
    if (savedEntry && savedEntry->Type != ChatEntryInfo::EType::AllianceHelp)
        ChatEntryMenu::Open(savedEntry, GetObject(), {.showsFaction = true});
}
