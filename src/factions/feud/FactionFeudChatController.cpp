#include "factions/feud/FactionFeudChatController.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Numbers.h"
#include "engine/ui/InputField.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "social/ChannelList.h"
#include "social/ChatChannel.h"
#include "social/ChatChannelManager.h"
#include "social/ChatWriter.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"

DESCRIBE(FactionFeudChatController)
{
    FIELDS(chatInput, showChatPopupTween, hideChatPopupTween)
    OPTIONAL_FIELDS(clickSound2)
    BUTTONS(ShowChatPopup, HideChatPopup, OnClickSend)
}

ChatChannelType FactionFeudChatController::GetChannelType() const { return ChatChannelType::FACTION_FEUD; }

void FactionFeudChatController::OnCreated()
{
    FactionMessageListController::OnCreated();
    m_writer = ChatWriter::For(chatInput, {.isForFaction = true}, Bind(this, &FactionFeudChatController::SendChat));
}

// The channel is left together with the faction.
void FactionFeudChatController::OnEnabled()
{
    if (const Ptr<ChatChannel> channel = GetChannel(); channel && channel->channelName().empty() && AllianceManager::IsInFaction())
        channel->Subscribe(AllianceManager::Instance()->PlayerAlliance->ID);
    FactionMessageListController::OnEnabled();
}

void FactionFeudChatController::ShowChatPopup()
{
    m_isShown = true;
    PlayTween(showChatPopupTween);
    PlayerInfoScript::Player().ResetFactionFeudChatStackCounter();
}

void FactionFeudChatController::HideChatPopup()
{
    m_isShown = false;
    PlayTween(hideChatPopupTween);
}

// ---- Lines

std::string FactionFeudChatController::GetTeam()
{
    const Ref<FactionFeudManager>& feud = FactionFeudManager::Instance();
    return feud && feud->curAllianceMatchup ? feud->curAllianceMatchup->teamID : "";
}

// What is announced for a moment, in seconds since 1970, is news until then.
static bool IsAnnouncement(ChatEntryInfo::EType type)
{
    return type == ChatEntryInfo::EType::FactionFeud_Starting || type == ChatEntryInfo::EType::FactionFeud_Ending;
}

Ptr<ScrollerDataBase> FactionFeudChatController::MakeRow(const Ptr<ChatEntryInfo>& entry)
{
    int64_t moment = 0;
    if (PlayerInfoScript::Player().IsUserBlocked(entry->UDID) || entry->TeamID != GetTeam()) return nullptr;
    if (IsAnnouncement(entry->Type) && (!TryParseNumber(entry->Message, moment) || moment <= TFUtils::ServerTimeUtc().ToUnix()))
        return nullptr;
    if (m_isShown && !m_list->isReloading()) PlayerInfoScript::Player().ResetFactionFeudChatStackCounter();
    return FactionMessageListController::MakeRow(entry);
}

// ---- Writing

void FactionFeudChatController::OnClickSend() { m_writer->Submit(); }

void FactionFeudChatController::SendChat(const std::string& text)
{
    const Ptr<ChatChannel> channel = GetChannel();
    if (!channel) return;
    PlaySound(clickSound2);
    const Ptr<ChatEntryInfo> entry = ChatWriter::MakeEntry(text);
    entry->TeamID = GetTeam();
    m_writer->Say(*channel, *entry, ChatWriter::GetRoom(*channel));
}
