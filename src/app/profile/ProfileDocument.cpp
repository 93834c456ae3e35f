#include "app/profile/PlayerInfoScript.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BoostItem.h"
#include "core/ZQXUtils.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "events/calendar/GameNoticeNode.h"
#include "factions/feud/FactionFeudManager.h"
#include "items/flags/FlagSortType.h"
#include "items/posters/MomentPosterFilterType.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "superstars/model/BadgeItem.h"
#include "superstars/model/WrestlerComparer.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/roster/RosterSortType.h"
#include "tutorial/TutorialDataManager.h"

// The part of the profile that belongs to the game itself: choices, marks of what was seen, times. The server keeps it as it stands.
//
// Each member of the document has one row below, by which it is read as well as written. A member that cannot be read is
// left out: it keeps its default, and the rest goes on. A section that cannot be read fails the load, which then keeps the
// game from replacing the document.

namespace {

Value Write(const std::string& text) { return text; }
Value Write(const DateTime& date) { return date.ToUnixMilliseconds(); }
Value Write(const Value& value) { return value; }
template <class T>
Value Write(const T& value)
{
    if constexpr (std::is_enum_v<T>) return NameOf(value);
    else return value;
}
template <class T>
Value Write(const List<T>& list)
{
    ValueList values;
    for (const auto& item : list) values.push_back(Write(T(item)));
    return values;
}

template <class Call>
void ReadAlone(std::string_view what, Call&& read)
{
    try {
        read();
    } catch (const std::exception& error) {
        LogWarning("Left out of the saved profile: " + std::string(what) + " (" + error.what() + ")");
    }
}

template <class Item>
void ReadItems(std::string_view what, const Value& list, List<Ptr<Item>>& items)
{
    const ValueList& records = list.List();
    items.clear();
    for (const Value& record : records) ReadAlone(what, [&] { items.Add(New<Item>(record)); });
}

void Read(const Value& value, std::string& text) { text = value.Text(); }
void Read(const Value& value, DateTime& date) { date = DateTime::FromUnixMilliseconds(value.To<int64_t>()); }
void Read(const Value& value, Value& map)
{
    value.Map(); // or throws
    map = value;
}
template <class T>
void Read(const Value& value, T& field)
{
    if constexpr (std::is_enum_v<T>) field = Parse<T>(value.Text(), T(0));
    else if constexpr (std::is_same_v<T, bool>) field = value.To<bool>();
    else field = value.To<T>();
}
template <class T>
void Read(const Value& value, List<T>& list)
{
    for (const Value& item : value.List()) {
        T element{}; // one that cannot be read keeps its place: slots and the partners in other lists are found by it
        ReadAlone("an element of a list", [&] { Read(item, element); });
        list.push_back(element);
    }
}

// Reader and Writer understand the same kinds of rows; each takes of a row what it needs.
class Reader {
public:
    static constexpr bool kReads = true;

    explicit Reader(const Value& section) : m_section(section) { section.Map(); } // or throws

    template <class T>
    void operator()(std::string_view key, T& field, std::type_identity_t<T> otherwise = T()) const
    {
        field = std::move(otherwise);
        Keep(key, field);
    }
    // What the document lacks stays as it is.
    template <class T>
    void Keep(std::string_view key, T& field) const
    {
        Custom(
            key,
            [&](const Value& value) {
                T read{};
                Read(value, read);
                field = std::move(read);
            },
            nullptr);
    }
    // The same, and written only when it is not 0.
    template <class T>
    void Sparse(std::string_view key, T& field) const
    {
        Keep(key, field);
    }
    template <class R, class W>
    void Custom(std::string_view key, R read, W) const
    {
        const Value* value = m_section.Find(key);
        if (value && !value->IsNull()) ReadAlone(key, [&] { read(*value); });
    }
    // Two lists of equal length make one map; otherwise neither counts.
    template <class V>
    void Pairs(std::string_view keys, std::string_view values, Map<std::string, V>& map) const
    {
        map.clear();
        List<std::string> ids;
        List<V> items;
        Keep(keys, ids);
        Keep(values, items);
        if (ids.size() != items.size()) return;
        for (size_t i = 0; i < ids.size(); ++i)
            if (!ids[i].empty() && !map.Contains(ids[i])) map.Set(ids[i], items[i]);
    }
    // A list whose records are read one by one.
    template <class Clear, class R, class W>
    void Records(std::string_view key, Clear clear, R readOne, W) const
    {
        Custom(
            key,
            [&](const Value& list) {
                const ValueList& records = list.List();
                clear();
                for (const Value& record : records) ReadAlone(key, [&] { readOne(record); });
            },
            nullptr);
    }

private:
    const Value& m_section;
};

class Writer {
public:
    static constexpr bool kReads = false;

    template <class T>
    void operator()(std::string_view key, const T& field, std::type_identity_t<T> = T())
    {
        section.Set(key, Write(field));
    }
    template <class T>
    void Keep(std::string_view key, const T& field)
    {
        section.Set(key, Write(field));
    }
    template <class T>
    void Sparse(std::string_view key, const T& field)
    {
        if (field != T()) section.Set(key, Write(field));
    }
    template <class R, class W>
    void Custom(std::string_view key, R, W write)
    {
        section.Set(key, write());
    }
    template <class V>
    void Pairs(std::string_view keys, std::string_view values, const Map<std::string, V>& map)
    {
        ValueList ids, items;
        for (const auto& [id, item] : map) {
            ids.push_back(id);
            items.push_back(Write(item));
        }
        section.Set(keys, ids);
        section.Set(values, items);
    }
    template <class Clear, class R, class W>
    void Records(std::string_view key, Clear, R, W writeAll)
    {
        ValueList records;
        writeAll(records);
        section.Set(key, records);
    }

    ValueMap section;
};

std::string WriteLastContests(const List<LKPlayerData::LastRBEActive>& contests)
{
    std::string text;
    for (const auto& [id, milestone, end] : contests)
        text += (text.empty() ? "" : ",") + id + ":" + std::to_string(milestone) + ":" + std::to_string(end);
    return text;
}

List<LKPlayerData::LastRBEActive> ReadLastContests(const std::string& text)
{
    List<LKPlayerData::LastRBEActive> contests;
    for (const std::string& piece : Split(text, ',')) {
        const List<std::string> parts = Split(piece, ':');
        LKPlayerData::LastRBEActive contest;
        if (parts.size() < 3 || !TryParseNumber(parts[1], contest.milestone) || !TryParseNumber(parts[2], contest.endTime)) continue;
        contest.eventId = parts[0];
        contests.Add(contest);
    }
    return contests;
}

// What the player has seen of feuds: the manager has it, and the record keeps it for as long as there is no manager.
struct FeudMarks {
    std::string_view key;
    Map<std::string, bool> FactionFeudManager::* shown;
    void (FactionFeudManager::*load)(const std::string&, bool);
};
constexpr FeudMarks kFeudMarks[] = {
    {"FactionFeudBrawlAnims", &FactionFeudManager::shownAnimForBrawl, &FactionFeudManager::LoadBrawlMatchMakeAnim},
    {"FactionFeudBrawlEndAnims", &FactionFeudManager::shownAnimForBrawlEnd, &FactionFeudManager::LoadBrawlEndBrawlAnim},
    {"FactionFeudFeudEndAnims", &FactionFeudManager::shownAnimForFeudEnd, &FactionFeudManager::LoadFeudEndAnim},
    {"FactionFeudFeudStartNotification", &FactionFeudManager::factionFeudStartNotification, &FactionFeudManager::LoadFeudStartNotification},
};

}

// The rows of the section "PlayerData".
class PlayerSection {
public:
    template <class Document>
    static void Rows(Document& document, LKPlayerData& player)
    {
        document("PlayerName", player.PlayerName);
        document("MultiplayerPlayerName", player.MultiplayerPlayerName);
        document("MultiplayerBroadcastTimeLast", player.MultiplayerBroadcastTimeLast);
        document.Custom(
            "SelectedWrestlerID",
            [&](const Value& id) {
                player.SetSelectedWrestlerID(id.Text());
                player.SetSelectedWrestlerID(WrestlerMappingLTSDataManager::Instance().GetShortKey(id.Text()));
            },
            [&] { return player.SelectedWrestlerID(); });
        document("SelectedConsumableIDs", player.SelectedConsumableIDs);
        document("SelectedDifficulty", player.SelectedDifficulty);
        document("PVEStaminaTime", player.PVEStaminaFullAtTime);
        document("PVPStaminaTime", player.PVPStaminaFullAtTime);
        document("ExtraPVEStamina", player.ExtraPVEStamina);
        document("ExtraPVPStamina", player.ExtraPVPStamina);
        document("CreatedAt", player.CreatedAt);
        document("LevelupAt", player.LevelupAt);
        document("HighestPurchase", player.HighestPurchase);
        document("DailyRewardNoticeProgress", player.DailyRewardNotificationProgress, -1);
        document("DailyGachaLastReceivedTime", player.DailyGachaLastReceivedTime);
        document("DailyBagLastReceivedTime", player.DailyBagLastReceivedTime);
        document("ChatLastReceivedAt", player.ChatLastReceivedAt);
        document("AllianceChatLastReceivedAt", player.AllianceChatLastReceivedAt);
        document("FactionFeudChatLastReceivedAt", player.FactionFeudChatLastReceivedAt);
        document("RecruitmentLogLastReceivedAt", player.RecruitmentLogLastReceivedAt);
        document("UsingFacebook", player.UsingFacebook);
        document("UsingAppleSignIn", player.UsingAppleSignIn);
        document("UsingNorvaneSignIn", player.UsingNorvaneSignIn);
        document("UsingGameCenterSignIn", player.UsingGameCenterSignIn);
        document("UsingGPGSSignIn", player.UsingGPGSSignIn);
        document("LastFactionLevel", player.LastFactionLevel);
        document("LastFactionName", player.LastFactionName);
        document("HasSeenGDPR", player.HasSeenGDPR);
        document("AdvertCountLifetime", player.AdvertCountLifetime);
        document("AdvertCountToday", player.AdvertCountToday);
        document("AdvertCountTodayEnd", player.AdvertCountTodayEnd);
        for (LKPlayerData::DisableWarningType warning : All<LKPlayerData::DisableWarningType>())
            document("DisableWarning" + NameOf(warning), player.DisableWarnings[size_t(warning)]);
        document("LocalNotificationsEnabled", player.LocalNotificationsEnabled, true);
        document("RosterSortType", player.rosterSortType, RosterSortType::Talent);
        document("RosterReverseSort", player.rosterReverseSort);
        document("MomentPosterSortType", player.momentPosterSortType);
        document("MomentPosterDecendingSort", player.momentPosterDecendingSort, true);
        document("FlagSortType", player.flagSortType);
        document.Pairs("BlockedUsers_uuid", "BlockedUsers_name", player.BlockedUsers);
        document.Pairs("RequestedFaction_id", "RequestedFaction_time", player.JoinRequestedFactions);
        FeudRows(document, player);
        ListRows(document, player);
        document("IsBeingNewSubscription", player.Subscriptions->IsBeingNewSubscription, player.Subscriptions->HaveAnyGroupIsSubscriber());
        document("NeedRemoveJQVS", player.Subscriptions->NeedRemoveJQVSAfterFFBrawl);
        document("DidShowInfo", player.didShowInfo);
        document("search_invasion_team_end", player.SearchInvasionTeamEndTime);
        document("invasion_tutorial_state", player.InvasionTutorialState);
        document("FirstChatSent", player.firstChatSent, DateTime::FromUnix(0));
        document("TotalChatSent", player.totalChatSent);
        document("SBGEventPlayerData", player.sbgEventData, ValueMap());
        if constexpr (!Document::kReads) {
            ValueMap groups;
            for (const Ptr<PlayerSubsData>& subscription : player.Subscriptions->GetAllSubscriptionGroup())
                groups.Set(subscription->SubscriptionGroupId, subscription->IsNew());
            document("SubscriptionIsNewDatas", Value(groups));
        }
        document.Pairs("ActiveOfferIdsLogDate", "ActiveOfferIdsLog", player.ActiveOfferIdsLog);
        document("is_wrestler_level_updated", player.isWrestlerLevelUpdated);
        document.Custom(
            "LastActiveREB", [&](const Value& text) { player.listLastRBEActive = ReadLastContests(text.Text()); },
            [&] { return WriteLastContests(player.listLastRBEActive); });
        document.Keep("AlreadyTriggerLastRBEExpired", player.alreadyTriggerLastREBExpired);
        BeltAndRuneRows(document, player);
        document("PlayerDailyMissionProgress", player.PlayerDailyMissionProgress, ValueMap());
        document("PlayerLaurelProgress", player.PlayerLaurelProgress, ValueMap());
        document("ListRBETriggered", player.ListRBETriggered);
        document.Keep("isSkipedReactivationTutorial", player.isSkipedReactivationTutorial);
        document.Keep("isAlreadyCompleteReactivationTutorial", player.isAlreadyCompleteReactivationTutorial);
        document.Custom(
            "R55ReactivationReward",
            [&](const Value& reward) {
                if (player.R55ReactivationReward.empty()) player.R55ReactivationReward = reward.Text();
            },
            [&] { return player.R55ReactivationReward; });
    }

private:
    template <class Document>
    static void FeudRows(Document& document, LKPlayerData& player)
    {
        for (const auto& marks : kFeudMarks) {
            document.Custom(
                marks.key,
                [&](const Value& shown) {
                    player.m_feudMarks.Set(marks.key, shown);
                    if (!FactionFeudManager::HasInstance()) return;
                    for (const auto& [id, wasShown] : shown.Map()) (*FactionFeudManager::Instance().*marks.load)(id, wasShown.To<bool>());
                },
                [&] {
                    if (!FactionFeudManager::HasInstance())
                        return player.m_feudMarks.Contains(marks.key) ? player.m_feudMarks[marks.key] : Value(ValueMap());
                    ValueMap shown;
                    for (const auto& [id, wasShown] : *FactionFeudManager::Instance().*marks.shown) shown.Set(id, wasShown);
                    return Value(shown);
                });
        }
    }

    template <class Document>
    static void ListRows(Document& document, LKPlayerData& player)
    {
        document.Records(
            "Notices", [&] { player.Notices.clear(); },
            [&](const Value& record) {
                if (Ptr<GameNoticeNode> notice = GameNoticeNode::Make(record["Type"].Text())) {
                    notice->ID = record["ID"].To<std::string>();
                    notice->Deserialize(record);
                    player.Notices.Add(notice);
                }
            },
            [&](ValueList& records) {
                for (const Ptr<GameNoticeNode>& notice : player.Notices) records.push_back(notice->SaveToDict());
            });
        document.Records(
            "Boosts", [&] { player.ActiveBoosts.clear(); }, [&](const Value& record) { player.ActiveBoosts.Add(New<BoostItem>(record)); },
            [&](ValueList& records) {
                if (BoostController::HasInstance()) BoostController::Instance()->SaveOneTimeBoosts(player.ActiveBoosts);
                for (const Ptr<BoostItem>& boost : player.ActiveBoosts) records.push_back(boost->SaveToDict());
            });
        document.Records(
            "FTETracker", [&] { player.FTETracker.clear(); },
            [&](const Value& record) {
                const std::string& key = record["KEY"].Text();
                if (!player.FTETracker.Contains(key))
                    player.FTETracker.Set(key, record.Contains("VALUE") ? record["VALUE"].To<int64_t>() : 1);
            },
            [&](ValueList& records) {
                for (const auto& [key, count] : player.FTETracker) records.push_back(ValueMap{{"KEY", key}, {"VALUE", count}});
            });
    }

    template <class Document>
    static void BeltAndRuneRows(Document& document, LKPlayerData& player)
    {
        document.Keep("BR_MD5Signature", player.BR_DataSignature);
        document.Keep("BR_LastedUpdateTime", player.BR_LastedUpdateTime);
        document("NewRunes", player.NewRunes, ValueMap());
        document("NewBelts", player.NewBelts, ValueMap());
        document.Sparse("BeltInvenLST", player.BeltInvenLST);
        document.Sparse("RuneInvenLST", player.RuneInvenLST);
        document.Sparse("SkillRuneInvenLST", player.SkillRuneInvenLST);
        document.Sparse("SkillRuneCurrencyLastUpdate", player.SkillRuneCurrencyLastUpdate);
        document.Sparse("SkillRuneCurrencyNextUpdate", player.SkillRuneCurrencyNextUpdate);
        document.Custom(
            "BeltRuneTuts",
            [&](const Value& tutorials) { // joins those known already
                for (const Value& tutorial : tutorials.List())
                    if (std::string id = tutorial.To<std::string>(); !player.BeltRuneTutorials.Contains(id))
                        player.BeltRuneTutorials.Add(id);
            },
            [&] { return Write(player.BeltRuneTutorials); });
    }
};

void LKPlayerData::LoadFromDict(const Value& section)
{
    Subscriptions->InitPlayerSubsData();
    Reader reader(section);
    PlayerSection::Rows(reader, *this);
    if (!section.Contains("BeltRuneTuts")) BeltRuneTutorials.clear();
    reader("vip_end", vipEndTime);
    reader("vip_point", vipPoint);
    if (BoostController::HasInstance()) BoostController::Instance()->InitLegalBoosts();
}

template <class Document>
static void ResourceRows(Document& document, LKResourceData& resources)
{
    document("HealthPackLastUpdated", resources.HealthPackLastUpdated);
    document.Custom(
        "Badges", [&](const Value& list) { resources.DeserializeBadges(list); },
        [&] {
            ValueList records;
            for (const Ptr<BadgeItem>& badge : resources.Badges) {
                Value record = ValueMap();
                badge->SaveToDict(record);
                records.push_back(record);
            }
            return records;
        });
    document.Custom(
        "WrestlerSorts", [&](const Value& list) { resources.DeserializeWrestlerSorts(list); },
        [&] {
            ValueList records;
            for (const Ptr<SortEntry>& sort : resources.WrestlerSorts) records.push_back(sort->SaveToDict());
            return records;
        });
}

void LKResourceData::DeserializeBadges(const Value& list) { ReadItems("a badge", list, Badges); }
void LKResourceData::DeserializeWrestlerSorts(const Value& list) { ReadItems("an order of the roster", list, WrestlerSorts); }

void LKResourceData::LoadFromDict(const Value& section)
{
    Reader reader(section);
    reader("PosterInventorySpace", PosterInventorySpace, 5);
    ResourceRows(reader, *this);
    for (GemType color : All<GemType>()) Color_TP_Pools.Make(NameOf(color));
}

void LKTournamentData::LoadFromDict(const Value& section)
{
    const Reader reader(section);
    reader("CurrentLeague", CurrentChapter);
}

void LKPVEProgressionData::LoadFromDict(const Value& section)
{
    Reader reader(section);
    reader("LastActiveQuest", LastActiveQuest);
    reader.Keep("AlreadyCollectedItems", AlreadyCollectedItems);
    AlreadyCollectedItems.RemoveIf([](const std::string& id) { return id.empty(); });
}

std::string PlayerInfoScript::Serialize(const Ptr<PlayerSaveData>& data)
{
    PlayerSaveData& save = data ? *data : *Instance()->SaveData;
    Writer player, resources, tournaments, progress;
    PlayerSection::Rows(player, *save.PlayerData);
    ResourceRows(resources, *save.ResourcesData);
    tournaments("CurrentLeague", save.TournamentData->CurrentChapter);
    progress("AlreadyCollectedItems", save.PVEProgressionData->AlreadyCollectedItems);
    TutorialDataManager::Instance().SaveTutorialBlockToDict(progress.section);
    ZQXUtils::ClearMem();
    return Json::Write(ValueMap{{"PlayerData", player.section}, {"ResourceData", resources.section},
        {"TournamentData", tournaments.section}, {"PVEProgressionData", progress.section}});
}
