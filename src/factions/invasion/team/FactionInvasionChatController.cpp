#include "factions/invasion/team/FactionInvasionChatController.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "factions/invasion/FactionInvasionChatChannel.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/UserInvasionInfo_R28.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "social/ChannelList.h"
#include "social/ChatChannel.h"
#include "social/ChatChannelManager.h"
#include "social/ChatWriter.h"
#include "ui/TemplateParts.h"

DESCRIBE(FactionInvasionChatController)
{
    FIELDS(invasionChatInput, teamInfoLbl)
    BUTTONS(OnClickSend)
}

ChatChannelType FactionInvasionChatController::GetChannelType() const { return ChatChannelType::FACTION_INVASION_CHAT; }

void FactionInvasionChatController::OnCreated()
{
    FactionMessageListController::OnCreated();
    m_writer = ChatWriter::For(invasionChatInput, {.quota = ChatWriter::Quota::Invasion, .isForFaction = true},
        Bind(this, &FactionInvasionChatController::SendInvasionChat));
}

void FactionInvasionChatController::OnEnabled()
{
    if (const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance(); invasions && invasions->userInvasion) {
        invasions->UpdateInvasionChatChanel();
        const int members = invasions->userInvasion->userTeam->memberCount; // 0 when it is not known yet
        Switch(teamInfoLbl, members > 0);
        Write(teamInfoLbl, ZQXLocalization::Fill("!!R36_CHT_TEAMMEMBERS", members));
    }
    FactionMessageListController::OnEnabled();
}

Ptr<ScrollerDataBase> FactionInvasionChatController::MakeRow(const Ptr<ChatEntryInfo>& entry)
{
    if (PlayerInfoScript::Player().IsUserBlocked(entry->UDID)) return nullptr;
    if (!m_list->isReloading()) PlayerInfoScript::Player().ResetAllianceInvasionStackCounter();
    return FactionMessageListController::MakeRow(entry);
}

// ---- Writing

void FactionInvasionChatController::OnClickSend()
{
    if (FactionInvasionManager_R28::CurrentPhase() != InvasionPhase::End) m_writer->Submit();
    else if (const auto channel = As<FactionInvasionChatChannel>(GetChannel())) channel->AddNote("!!R36_CHT_INVASIONENDED");
}

void FactionInvasionChatController::SendInvasionChat(const std::string& text)
{
    if (const Ptr<ChatChannel> channel = GetChannel())
        m_writer->Say(*channel, *ChatWriter::MakeEntry(text), AllianceManager::Instance()->PlayerAlliance->ID);
}
