#include "factions/chat/FactionActivityLogChannel.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/StackCountManager.h"
#include "core/FactionR23Util.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Text.h"
#include "factions/members/FactionPermissionData.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/UIManager.h"

using enum ActivityLogDataType;

void FactionActivityLogChannel::Subscribe(const std::string& factionId) { ChatChannel::Subscribe("ActivitiesTrackedLog" + factionId); }

void FactionActivityLogChannel::Unsubscribe()
{
    ChatChannel::Unsubscribe();
    if (const Ref<StackCountManager>& counts = StackCountManager::Instance()) counts->Set(StackCountType::Stack_ActivityLog, 0);
}

// Milliseconds since 1970, in whatever unit a server has written; 0 without a time.
static int64_t ReadTime(const Value& message)
{
    constexpr int64_t kTicksPerMillisecond = 10000;
    constexpr int64_t kTicks = 1'000'000'000'000'000, kMicroseconds = kTicks / 10, kMilliseconds = 100'000'000'000;
    int64_t time = TFUtils::LoadLong(message, "time", 0);
    if (time == 0) time = TFUtils::LoadLong(message, "timetoken", 0) / kTicksPerMillisecond;
    const int64_t size = time < 0 ? -(time + 1) : time;
    if (size >= kTicks) return time / kTicksPerMillisecond;
    if (size >= kMicroseconds) return time / 1000;
    return size >= kMilliseconds ? time : time * 1000;
}

// ---- What the lines say

static std::string FillTags(std::string_view key, std::initializer_list<std::pair<std::string_view, std::string>> values)
{
    std::string text = ZQXLocalization::Get(key);
    for (const auto& [tag, value] : values) text = ReplaceAll(text, tag, value);
    return text;
}

static std::string TellSuperstar(std::string_view key, const Value& data, ActivityEntryInfo& entry)
{
    const std::string id = WrestlerMappingLTSDataManager::Instance().GetShortKey(TFUtils::LoadString(data, "ss_id", ""));
    Ptr<WrestlerData> superstar = WrestlerDataManager::Instance().GetData(id);
    if (!superstar && entry.activityType == MEMBER_SS_LOOT_PULL)
        if (const Ptr<PosterData> poster = PosterDataManager::Instance().GetData(TFUtils::LoadString(data, "poster_id", "")))
            superstar = poster->WrestlerToRecruit();
    if (!superstar) return ZQXLocalization::Fill(key, entry.memberName, "", "");
    entry.sprSSID = superstar->PortraitTextureODL();
    return ZQXLocalization::Fill(key, entry.memberName, superstar->Name(),
        ZQXLocalization::Fill(
            "!!GACHA_REWARD_WRESTLER_DESC", superstar->Rarity(), WrestlerTIerExtensions::ToLocalizedString(superstar->Tier())));
}

static std::string TellDoor(const std::string& status)
{
    const bool isClosed = status == "closed", asksFirst = status == "request_only";
    return ZQXLocalization::Get(isClosed    ? "!!FACTION_RECRUITMENT_CLOSED"
                                : asksFirst ? "!!FACTION_RECRUITMENT_REQUEST_ONLY"
                                            : "!!FACTION_RECRUITMENT_OPEN");
}

static std::string Tell(const Value& data, ActivityEntryInfo& entry)
{
    const auto text = [&](std::string_view key) { return TFUtils::LoadString(data, key, ""); };
    const auto number = [&](std::string_view key) { return TFUtils::LoadInt(data, key, 0); };
    switch (entry.activityType) {
    case FactionCreate: return ZQXLocalization::Fill("!!R47_LOG_TILE_CREATED", entry.memberName);
    case FactionLeaderChanged:
        return FillTags("!!FACTION_SYS_MES_TRANSFER", {{"<member_name_by>", entry.byMember}, {"<member_name>", entry.memberName}});
    case FactionLevelUp:
        return FillTags("!!R23_FACTION_SYS_MES_LEVELUP",
            {{"<faction_level>", std::to_string(number("faction_level"))}, {"<faction_name>", text("faction_name")}});
    case FactionTierup:
        return FillTags("!!FACTION_SYS_MES_FACTION_TIER_UP",
            {{"<faction_tier>", std::to_string(number("faction_tier"))}, {"<faction_name>", text("faction_name")}});
    case FactionRecuirementTypeChanged:
        return ZQXLocalization::Fill("!!FACTION_SYS_MES_TYPE_CHANGE", entry.memberName, TellDoor(text("type_new")));
    case MemberIsPromoted:
    case MemberIsDemoted: {
        const Ptr<FactionPermissionData> role = FactionPermissionsDataManager::Instance().GetData(entry.role);
        return FillTags(entry.activityType == MemberIsPromoted ? "!!FACTION_SYS_MES_PROMOTED" : "!!FACTION_SYS_MES_DEOMOTED",
            {{"<role>", role ? role->Name() : ""}, {"<member_name_by>", entry.byMember}, {"<member_name>", entry.memberName}});
    }
    case MEMBER_SS_EVOLVE: return TellSuperstar("!!R47_LOG_TILE_EVOLVED", data, entry);
    case MEMBER_SS_LOOT_PULL: return TellSuperstar("!!R47_LOG_TILE_PULLED", data, entry);
    case LockboxStarted: return ZQXLocalization::Fill("!!FACTION_SYS_MES_LOCKBOX_NEW", text("lockbox_type"));
    case LockboxReachedNewTier: return ZQXLocalization::Fill("!!FACTION_SYS_MES_LOCKBOX_NEW_TIER", number("tier") + 1);
    case LockboxRewardReady: return ZQXLocalization::Fill("!!FACTION_SYS_MES_LOCKBOX_REWARD", text("lockbox_type"));
    }
    return "";
}

// Whoever looks at the faction sees the open lockbox himself.
static void AnnounceReward(const ActivityEntryInfo& entry)
{
    constexpr uint32_t kNew = 4; // seconds
    if (FactionR23Util::GetTimePassed(entry.TimeOfSubmission) > kNew) return;
    ToastController::ShowInformationalToast(Text::Literal(entry.Message));
    const Ref<UIManager>& screens = UIManager::Instance();
    const Ref<UIScreen> top = screens ? screens->TopScreen() : nullptr;
    const bool isAtFaction = top && top->m_PrefabShortName == "frontEnd_allianceDetail";
    if (const Ref<StackCountManager>& counts = StackCountManager::Instance(); counts && !isAtFaction)
        counts->Increment(StackCountType::Stack_ActivityLog, 1);
}

Ptr<ChatEntryInfo> FactionActivityLogChannel::ProcessDeserializedMessage(const Value& message)
{
    const auto type = ActivityLogDataType(message.IsMap() ? TFUtils::LoadInt(message, "type", -1) : -1);
    const int64_t time = message.IsMap() ? ReadTime(message) : 0;
    if (!IsDefined(type) || time == 0) return nullptr;
    const Value sent = TFUtils::TryLoadDict(message, "data"), data = sent.IsMap() ? sent : Value(ValueMap());

    const auto entry = New<ActivityEntryInfo>();
    entry->SetTime(time);
    entry->timeToken = TFUtils::LoadLong(message, "timetoken", 0);
    entry->UDID = TFUtils::LoadString(data, "UDID", "");
    const std::string& member = entry->UDID.empty() ? TFUtils::LoadString(data, "member_user_id", "") : entry->UDID;
    entry->isUser = member == PlayerInfoScript::Player().ID;
    entry->activityType = type;
    entry->Type = ChatEntryInfo::EType::ActivityLog_DefaultWithItem;
    entry->sprSSID = "UI/WrestlersPortrait/Default";
    entry->memberName = TFUtils::LoadString(data, "member_name", "");
    entry->byMember = TFUtils::LoadString(data, "member_name_by", "");
    entry->role = TFUtils::LoadString(data, "role", "Recruit");
    entry->Message = Tell(data, *entry);
    if (type != MEMBER_SS_EVOLVE && type != MEMBER_SS_LOOT_PULL) entry->Polarity = ChatEntryInfo::PolarityType::Positive;
    if (type == LockboxRewardReady) AnnounceReward(*entry);
    return entry;
}
