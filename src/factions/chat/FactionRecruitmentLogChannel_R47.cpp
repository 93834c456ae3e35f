#include "factions/chat/FactionRecruitmentLogChannel_R47.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/StackCountManager.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"

using enum ChatEntryInfo::EType;
using enum RecruitmentLogDataType;

void FactionRecruitmentLogChannel_R47::Subscribe(const std::string& factionId) { ChatChannel::Subscribe(CHANNEL_KEY + factionId); }

void FactionRecruitmentLogChannel_R47::Unsubscribe()
{
    ChatChannel::Unsubscribe();
    if (const Ref<StackCountManager>& counts = StackCountManager::Instance()) counts->Set(StackCountType::Stack_RecruitmentLog, 0);
}

void FactionRecruitmentLogChannel_R47::UpdateStackCount(uint32_t time, bool isUser, ChatEntryInfo::EType, bool isBlocked)
{
    const Ref<StackCountManager>& counts = StackCountManager::Instance();
    if (IsNews(PlayerInfoScript::Player().RecruitmentLogLastReceivedAt, time, isUser, isBlocked) && counts)
        counts->Set(StackCountType::Stack_RecruitmentLog, GetRecruitmentLogEntryCount());
}

// As milliseconds; older servers wrote it in other units.
static int64_t ReadTimeToken(const Value& message)
{
    constexpr int64_t kNanoseconds = 1'000'000'000'000'000'000, kTicks = 1'000'000'000'000'000;
    const int64_t token = TFUtils::LoadLong(message, "timetoken", 0);
    if (token >= kNanoseconds || token <= -kNanoseconds) return token / 10'000'000;
    return token >= kTicks || token <= -kTicks ? token / 10'000 : token / 10'000 * 1000;
}

static const struct {
    RecruitmentLogDataType type;
    ChatEntryInfo::EType kind;
    const char* text;
    bool namesFaction; // in {1}, or else who has decided
} kLines[] = {
    {MEMBER_JOIN, Recruitment_Log, "!!R47_RECRUIT_TILE_JOINED", true},
    {MEMBER_LEAVE, Recruitment_Log, "!!R47_RECRUIT_TILE_LEFT", true},
    {MEMBER_ACCEPT, Recruitment_RequestAccepted, "!!R47_RECRUIT_TILE_ACCEPTED", false},
    {MEMBER_REJECT, Recruitment_RequestRejected, "!!R47_RECRUIT_TILE_REJECTED", false},
    {MEMBER_KICKED, Recruitment_Log, "!!R47_RECRUIT_TILE_EXCLUDED", false},
    {MEMBER_REQUEST_TO_JOIN, Recruitment_Request, nullptr, false},
    {MEMBER_REVOKED, Recruitment_RequestRevoked, nullptr, false},
};

Ptr<ChatEntryInfo> FactionRecruitmentLogChannel_R47::ProcessDeserializedMessage(const Value& message)
{
    const int type = message.IsMap() ? TFUtils::LoadInt(message, "type", 0) : 0;
    const auto line = std::ranges::find_if(kLines, [&](const auto& each) { return int(each.type) == type; });
    if (line == std::end(kLines)) return nullptr;
    const Value sent = TFUtils::TryLoadDict(message, "data"), data = sent.IsMap() ? sent : Value(ValueMap());
    const auto text = [&](std::string_view key) { return TFUtils::LoadString(data, key, ""); };

    const auto entry = New<RecruitmentLogEntryInfo>();
    entry->timeToken = ReadTimeToken(message);
    entry->SetTime(TFUtils::LoadLong(data, "TimestampSubmissionMS", 0));
    entry->SetSender(text("UDID"), text("UserName"));
    entry->TargetAlliance = text("TargetAlliance");
    entry->TeamID = text("TeamID");
    entry->byMember = text("member_name_by");
    entry->recruitmentType = line->type;
    entry->Type = line->kind;
    if (line->text)
        entry->Message = ZQXLocalization::Fill(line->text, entry->UserName, line->namesFaction ? entry->TargetAlliance : entry->byMember);
    else if (line->type == MEMBER_REQUEST_TO_JOIN)
        entry->Message = text("Message").empty() ? ZQXLocalization::Fill("!!R47_RECRUIT_TILE_REQUEST", entry->UserName)
                                                 : entry->UserName + ": " + text("Message");
    return entry;
}
