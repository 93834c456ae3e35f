#include "app/profile/LKPlayerData.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/StackCountManager.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Text.h"
#include "engine/system/Preferences.h"
#include "events/calendar/GameNoticeNode.h"
#include "events/mail/MailManager.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusTourneyItemData.h"
#include "store/vip/PlayerSubscriptions.h"
#include "superstars/roster/RosterSortType.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

static void Save()
{
    if (const Ref<PlayerInfoScript>& profile = PlayerInfoScript::Instance()) profile->SaveLK();
}

LKPlayerData::LKPlayerData() : rosterSortType(RosterSortType::Talent), Subscriptions(New<PlayerSubscriptions>()) {}

bool LKPlayerData::MoveDailyBagTime()
{
    if (DailyBagLastReceivedTime || !DailyGachaLastReceivedTime) return false;
    DailyBagLastReceivedTime = std::exchange(DailyGachaLastReceivedTime, 0);
    return true;
}

void LKPlayerData::LoadFromDict_New(const Value& player)
{
    ID = TFUtils::LoadString(player, "PlayerId", PlayerName);
    Name = TFUtils::LoadString(player, "Name", MultiplayerPlayerName);
    LKAnalyticsManager::SetProperty("player_name", Name);
    LoadBanStatus(TFUtils::LoadBool(player, "BanHammer", false), TFUtils::LoadInt(player, "BanHammerType", -1),
        TFUtils::LoadLong(player, "BanHammerLength"), TFUtils::LoadString(player, "BanHammerReason", ""));
    PlayerDataLoaded = true;
}

void LKPlayerData::LoadBanStatus(bool banned, int status, int64_t endMilliseconds, const std::string& reason)
{
    const BanParameters ban = ParseBanStatus(status, endMilliseconds, reason);
    UserBanned = banned;
    UserBanType = ban.UserBanType;
    UserBanStatus = ban.UserBanStatus;
    UserBannedUntil = ban.UserBannedUntil;
    UserBanReason = ban.UserBanReason;
}

LKPlayerData::BanParameters LKPlayerData::ParseBanStatus(int status, int64_t endMilliseconds, const std::string& reason)
{
    const BanType covers = IsDefined(BanType(status)) ? BanType(status) : BanType::EntireApp;
    if (endMilliseconds) return {BanStatus::Suspension, covers, TFUtils::EpochTimeMillisToUTC(endMilliseconds), reason};
    return {BanStatus::PermaBan, covers, DateTime(2200, 1, 1, 0, 0, 0, Zone::Local).ToUtc(), reason};
}

void LKPlayerData::SetSelectedWrestlerID(const std::string& id)
{
    m_selectedWrestler = id;
    Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(id);
    m_selectedGender = row && row->SSGroup() ? row->SSGroup()->Gender() : GenderType::Universal;
}

// ---- Notices and what the player went through

void LKPlayerData::RemoveFirstNotice()
{
    if (!Notices.empty()) Notices.RemoveAt(0);
}
void LKPlayerData::RemoveAllNotice(std::string_view type)
{
    Notices.RemoveIf([&](const Ptr<GameNoticeNode>& notice) { return notice->Type() == type; });
}

void LKPlayerData::SetSSBadgeStackInfo(std::string_view header, std::string_view group, int64_t count)
{
    if (count) SetExperience(std::string(header).append(group), count);
}
void LKPlayerData::ClearSSBadgeStackInfo(std::string_view header, std::string_view group)
{
    ClearExperience(std::string(header).append(group));
}
int64_t LKPlayerData::GetSSBadgeStackInfo(std::string_view header, std::string_view group) const
{
    return GetAccumulatedExperience(std::string(header).append(group));
}

// ---- Other players and factions

void LKPlayerData::BlockUser(const std::string& id, const std::string& name)
{
    if (IsUserBlocked(id)) return;
    BlockedUsers.Set(id, name);
    Save();
    onBlockUser(id);
}
void LKPlayerData::UnblockUser(const std::string& id)
{
    if (!BlockedUsers.Remove(id)) return;
    Save();
    onUnblockUser(id);
}
bool LKPlayerData::FindBlockedUserName(std::string_view id, std::string& name) const
{
    const std::string* found = BlockedUsers.Find(id);
    if (found) name = *found;
    return found;
}

void LKPlayerData::SaveJoinRequest(const std::string& factionId)
{
    JoinRequestedFactions.Set(factionId, TFUtils::EpochTimeUint());
    Save();
}
bool LKPlayerData::CanMakeNewRequest(std::string_view factionId) const
{
    const int64_t* asked = JoinRequestedFactions.Find(factionId);
    return !asked || TFUtils::EpochTimeUint() - *asked >= int64_t(MiscParams::Instance().FactionJoinRequestBlockMin) * 60;
}
void LKPlayerData::ClearJoinRequest()
{
    JoinRequestedFactions.clear();
    Save();
}
int LKPlayerData::FactionCredit() const
{
    return MiscParams::Instance().TriggerFactionCurrencyConversion
               ? PlayerInfoScript::Resources().GetAdvancedCurrencyR47("R47_FactionCurrency")
               : factionCredit;
}

// ---- Times

void LKPlayerData::SetTimeForCreation() { CreatedAt = TFUtils::EpochTimeUint(); }
void LKPlayerData::SetTimeForLevelUp() { LevelupAt = TFUtils::EpochTimeUint(); }
void LKPlayerData::SetTimeForFTE() { FTECompleteAt = TFUtils::EpochTimeUint(); }
double LKPlayerData::TimeSinceCreation() const { return double(TFUtils::EpochTimeUint() - CreatedAt); }
double LKPlayerData::GetTimeSinceLastLevelup() const { return double(TFUtils::EpochTimeUint() - LevelupAt); }
double LKPlayerData::GetTimeSinceLastFTEComplete()
{
    if (!FTECompleteAt) FTECompleteAt = CreatedAt;
    return double(TFUtils::EpochTimeUint() - FTECompleteAt);
}
int64_t LKPlayerData::SearchInvasionTeamTimeLeft() const
{
    return std::max<int64_t>(0, int64_t(SearchInvasionTeamEndTime) - TFUtils::EpochTimeUint());
}

// ---- Counters that go back to 0 when the player looks. Most of them save the profile only if they had counted something.

static bool ClearCounter(StackCountType type)
{
    const Ref<StackCountManager>& counts = StackCountManager::Instance();
    if (!counts || !counts->Get(type)) return false;
    counts->Set(type, 0);
    return true;
}
static void MarkSeen(StackCountType type, int64_t& lastSeen)
{
    ClearCounter(type);
    lastSeen = TFUtils::EpochTimeUint();
    Save();
}

void LKPlayerData::ResetChatStackCounter() { MarkSeen(StackCountType::stack_GlobalChat, ChatLastReceivedAt); }
void LKPlayerData::ResetFactionFeudChatStackCounter() { MarkSeen(StackCountType::stack_FactionFeudChat, FactionFeudChatLastReceivedAt); }
void LKPlayerData::ResetAllianceChatStackCounter()
{
    if (ClearCounter(StackCountType::Stack_AllianceChat)) MarkSeen(StackCountType::Stack_AllianceChat, AllianceChatLastReceivedAt);
}
void LKPlayerData::ResetAllianceInvasionStackCounter()
{
    ClearCounter(StackCountType::Stack_AllianceInvasionChat);
    Save();
}
void LKPlayerData::ResetAllianceActivityLogStackCounter()
{
    if (ClearCounter(StackCountType::Stack_ActivityLog)) Save();
}
void LKPlayerData::ResetFactionHomeStackCounter()
{
    if (ClearCounter(StackCountType::Stack_Faction)) Save();
}
void LKPlayerData::ResetRecruitmentLogStackCounter()
{
    if (ClearCounter(StackCountType::Stack_RecruitmentLog)) MarkSeen(StackCountType::Stack_RecruitmentLog, RecruitmentLogLastReceivedAt);
}

// ---- First times, kept on the device

static bool ReadSwitch(const std::string& key) { return EqualIgnoringCase(Preferences::GetText(key, "true"), "true"); }
static void WriteSwitch(const std::string& key, bool on) { Preferences::SetText(key, on ? "true" : "false"); }

static std::string VersusKey(const std::string& playerId) // empty without a tournament
{
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    return hub && hub->CurrentTournament ? playerId + "_FTVERSUS_" + NameOf(hub->CurrentTournament->GenderRequirement) : "";
}
bool LKPlayerData::IsFirstTimeOpenVersusByGender() const
{
    const std::string key = VersusKey(ID);
    return !key.empty() && ReadSwitch(key);
}
void LKPlayerData::SetFirstTimeOpenVersusByGender(bool first)
{
    if (const std::string key = VersusKey(ID); !key.empty()) WriteSwitch(key, first);
}
bool LKPlayerData::IsFirstTimeUniversalNode() const { return ReadSwitch(ID + "_UniversalNode"); }
void LKPlayerData::SetFirstTimeUniversalNode(bool first) { WriteSwitch(ID + "_UniversalNode", first); }
bool LKPlayerData::IsFirstTimeOpenFactionFeudByGender(GenderType gender) const { return ReadSwitch(ID + "_FTFF_" + NameOf(gender)); }
void LKPlayerData::DoneFirstTimeOpenFactionFeudByGender(GenderType gender) { WriteSwitch(ID + "_FTFF_" + NameOf(gender), false); }
void LKPlayerData::ResetFirstTimeOpenFactionFeudByGender(GenderType gender) { WriteSwitch(ID + "_FTFF_" + NameOf(gender), true); }

List<std::string> LKPlayerData::CheckBossGBData() const
{
    List<std::string> books;
    if (!FightCardManager::Instance()) return books;
    for (const Ptr<FightCard>& card : FightCardManager::Instance()->GetCurrentFightCards(HomeHubType::Events)) {
        if (!card->Chapter) continue;
        for (const Ptr<QuestData>& quest : card->Chapter->Quests())
            if (quest->QuestBoss()) books.Add(std::string(card->Chapter->BookID()));
    }
    return books;
}

void LKPlayerData::SetLocalPushNotification()
{
    const Ref<MailManager>& mail = MailManager::Instance();
    if (!mail) return;
    mail->GetUnreadMailCount();
    mail->GetUnreadRewardCount();
}
