#include "social/ChatWriter.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerName.h"
#include "app/profile/UserSuspensionManager.h"
#include "core/FactionR23Util.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "data/ProfanityFilterData.h"
#include "engine/core/Text.h"
#include "engine/system/Clock.h"
#include "engine/ui/InputField.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "social/ChatChannel.h"
#include "social/ChatReports.h"
#include "ui/popups/Tell.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/text/InputFieldDisableEmoji_Android_R26.h"

Ptr<ChatWriter> ChatWriter::For(const Ref<InputField>& field, const Rules& rules, Send send)
{
    const auto writer = New<ChatWriter>(field, rules, std::move(send));
    if (!field) return writer;
    field->GetObject().GetOrAddComponent<InputFieldDisableEmoji_Android_R26>();
    field->submitted += Bind(writer.get(), [](ChatWriter& self, const std::string&) { self.Submit(); });
    return writer;
}

void ChatWriter::Submit()
{
    static constexpr std::string_view kHint = "Enter message here...";
    if (!m_field) return;
    const std::string typed = m_field->GetText();
    if (UserSuspensionManager::Instance() && UserSuspensionManager::Instance()->BlockChatAccessIfRequested()) return;
    if (m_rules.forgetsRefused) m_field->SetText("");
    if (m_rules.isForFaction && !AllianceManager::IsInFaction()) return;
    const std::string masked = ProfanityFilterDataManager::Instance().ReplaceProfanity(typed), text(Trim(masked));
    if (text.empty() || text == kHint || !IsWithinQuota()) return;
    if (m_rules.hasPause && Clock::Real() - m_lastSent < MiscParams::Instance().ChatAllowInterval)
        return Tell(ZQXLocalization::Get("!!CHAT_TOO_FAST"));

    m_field->SetText("");
    m_lastSent = Clock::Real();
    m_send(text);
    Count();
}

void ChatWriter::Tell(const std::string& why) const
{
    UIToolTipController::Instance()->Show(
        &m_field->GetObject(), {.tailDirection = UIToolTipController::TailDirection::Down, .fixedWidth = 0, .fixedHeight = 0}, why);
}

// ---- How much beginners may say

bool ChatWriter::IsWithinQuota() const
{
    constexpr double kHour = 3600;
    if (m_rules.quota == Quota::None) return true;
    const MiscParams& rules = MiscParams::Instance();
    LKPlayerData& player = PlayerInfoScript::Player();
    const bool isInvasion = m_rules.quota == Quota::Invasion;
    const int limit = isInvasion ? rules.InvasionChatLimitNumber : rules.ChatLimitNumber;
    if (limit <= 0 || player.GetPlayerRank() >= (isInvasion ? rules.InvasionChatLimitLevelCondition : rules.ChatLimitLevelCondition))
        return true;

    DateTime& first = isInvasion ? player.firstInvasionChatSent : player.firstChatSent;
    int& sent = isInvasion ? player.totalInvasionChatSent : player.totalChatSent;
    const double length = std::round((isInvasion ? rules.InvasionChatLimitTime : rules.ChatLimitTime) * kHour);
    const DateTime now = TFUtils::ServerTimeUtc();
    if (first.AddSeconds(length) < now) {
        first = now;
        sent = 0;
    }
    if (sent < limit) return true;
    const auto left = Saturate<uint32_t>((first.AddSeconds(length) - now).TotalSeconds());
    Tell(ZQXLocalization::Fill("!!R29_CHAT_LIMITED", FactionR23Util::BuildSeasonDaysString(left)));
    return false;
}

// Lines of those who may say as much as they like count as well.
void ChatWriter::Count() const
{
    if (m_rules.quota == Quota::None) return;
    LKPlayerData& player = PlayerInfoScript::Player();
    ++(m_rules.quota == Quota::Invasion ? player.totalInvasionChatSent : player.totalChatSent);
    PlayerInfoScript::Instance()->SaveLK();
}

// ---- The line itself

void ChatWriter::Sign(ChatEntryInfo& entry)
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    const Ptr<AllianceData> faction = AllianceManager::IsInFaction() ? AllianceManager::Instance()->PlayerAlliance : nullptr;
    entry.UDID = player.ID;
    entry.isUser = true;
    entry.UserName = NameAmongOthers(player);
    if (faction) entry.TargetAlliance = faction->Name;
}

std::string ChatWriter::GetRoom(const ChatChannel& channel)
{
    constexpr std::string_view kPrefix = "Chat";
    return channel.channelName().starts_with(kPrefix) ? channel.channelName().substr(kPrefix.size()) : channel.channelName();
}

void ChatWriter::Publish(ChatChannel& channel, const ChatEntryInfo& entry, const std::string& room, Callback<> lost)
{
    LKAnalyticsManager::TrackChatEvent(room, entry.Message);
    channel.Publish(entry.Serialize(), std::move(lost));
}

void ChatWriter::Say(ChatChannel& channel, const ChatEntryInfo& entry, const std::string& room)
{
    Publish(channel, entry, room, Bind(this, [text = entry.Message](ChatWriter& self) { self.GiveBack(text); }));
}

void ChatWriter::GiveBack(const std::string& text)
{
    Toast("!!CHAT_NOT_SENT");
    m_lastSent = 0;                                                    // he may try again at once
    if (m_field && m_field->GetText().empty()) m_field->SetText(text); // unless he has gone on writing
}
