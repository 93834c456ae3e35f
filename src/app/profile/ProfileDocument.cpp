#include "app/profile/PlayerInfoScript.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BoostItem.h"
#include "core/ZQXUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "events/GameNoticeNode.h"
#include "factions/FactionFeudManager.h"
#include "store/PlayerSubsData.h"
#include "superstars/BadgeItem.h"
#include "superstars/WrestlerComparer.h"
#include "superstars/WrestlerMaps.h"
#include "tutorial/TutorialDataManager.h"

// The part of the profile that belongs to the game itself: choices, marks of what was seen, times. The server keeps it as it stands.
//
// Each member of the document has one row below, by which it is read as well as written. A member that cannot be read costs
// itself alone: it keeps its default, and the rest goes on. A section that cannot be read fails the load, which then keeps the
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

class PlayerSection {
public:
    template <class Document>
    static void Rows(Document& d, LKPlayerData& p)
    {
        d("PlayerName", p.PlayerName);
        d("MultiplayerPlayerName", p.MultiplayerPlayerName);
        d("MultiplayerBroadcastTimeLast", p.MultiplayerBroadcastTimeLast);
        d.Custom(
            "SelectedWrestlerID",
            [&](const Value& id) {
                p.SetSelectedWrestlerID(id.Text());
                p.SetSelectedWrestlerID(WrestlerMappingLTSDataManager::Instance().GetShortKey(id.Text()));
            },
            [&] { return p.SelectedWrestlerID(); });
        d("SelectedConsumableIDs", p.SelectedConsumableIDs);
        d("SelectedDifficulty", p.SelectedDifficulty);
        d("PVEStaminaTime", p.PVEStaminaFullAtTime);
        d("PVPStaminaTime", p.PVPStaminaFullAtTime);
        d("ExtraPVEStamina", p.ExtraPVEStamina);
        d("ExtraPVPStamina", p.ExtraPVPStamina);
        d("CreatedAt", p.CreatedAt);
        d("LevelupAt", p.LevelupAt);
        d("HighestPurchase", p.HighestPurchase);
        d("DailyRewardNoticeProgress", p.DailyRewardNotificationProgress, -1);
        d("DailyGachaLastReceivedTime", p.DailyGachaLastReceivedTime);
        d("DailyBagLastReceivedTime", p.DailyBagLastReceivedTime);
        d("ChatLastReceivedAt", p.ChatLastReceivedAt);
        d("AllianceChatLastReceivedAt", p.AllianceChatLastReceivedAt);
        d("FactionFeudChatLastReceivedAt", p.FactionFeudChatLastReceivedAt);
        d("RecruitmentLogLastReceivedAt", p.RecruitmentLogLastReceivedAt);
        d("UsingFacebook", p.UsingFacebook);
        d("UsingAppleSignIn", p.UsingAppleSignIn);
        d("UsingNorvaneSignIn", p.UsingNorvaneSignIn);
        d("UsingGameCenterSignIn", p.UsingGameCenterSignIn);
        d("UsingGPGSSignIn", p.UsingGPGSSignIn);
        d("LastFactionLevel", p.LastFactionLevel);
        d("LastFactionName", p.LastFactionName);
        d("HasSeenGDPR", p.HasSeenGDPR);
        d("AdvertCountLifetime", p.AdvertCountLifetime);
        d("AdvertCountToday", p.AdvertCountToday);
        d("AdvertCountTodayEnd", p.AdvertCountTodayEnd);
        for (LKPlayerData::DisableWarningType warning : All<LKPlayerData::DisableWarningType>())
            d("DisableWarning" + NameOf(warning), p.DisableWarnings[size_t(warning)]);
        d("LocalNotificationsEnabled", p.LocalNotificationsEnabled, true);
        d("RosterSortType", p.rosterSortType);
        d("RosterReverseSort", p.rosterReverseSort);
        d("MomentPosterSortType", p.momentPosterSortType);
        d("MomentPosterDecendingSort", p.momentPosterDecendingSort, true);
        d("FlagSortType", p.flagSortType);
        d.Pairs("BlockedUsers_uuid", "BlockedUsers_name", p.BlockedUsers);
        d.Pairs("RequestedFaction_id", "RequestedFaction_time", p.JoinRequestedFactions);
        for (const auto& marks : kFeudMarks) {
            d.Custom(
                marks.key,
                [&](const Value& shown) {
                    p.m_feudMarks.Set(marks.key, shown);
                    if (!FactionFeudManager::HasInstance()) return;
                    for (const auto& [id, wasShown] : shown.Map()) (*FactionFeudManager::Instance().*marks.load)(id, wasShown.To<bool>());
                },
                [&] {
                    if (!FactionFeudManager::HasInstance())
                        return p.m_feudMarks.Contains(marks.key) ? p.m_feudMarks[marks.key] : Value(ValueMap());
                    ValueMap shown;
                    for (const auto& [id, wasShown] : *FactionFeudManager::Instance().*marks.shown) shown.Set(id, wasShown);
                    return Value(shown);
                });
        }
        d.Records(
            "Notices", [&] { p.Notices.clear(); },
            [&](const Value& record) {
                if (Ptr<GameNoticeNode> notice = GameNoticeNode::Make(record["Type"].Text())) {
                    notice->ID = record["ID"].To<std::string>();
                    notice->Deserialize(record);
                    p.Notices.Add(notice);
                }
            },
            [&](ValueList& records) {
                for (const Ptr<GameNoticeNode>& notice : p.Notices) records.push_back(notice->SaveToDict());
            });
        d.Records(
            "Boosts", [&] { p.ActiveBoosts.clear(); }, [&](const Value& record) { p.ActiveBoosts.Add(New<BoostItem>(record)); },
            [&](ValueList& records) {
                if (BoostController::HasInstance()) BoostController::Instance()->SaveOneTimeBoosts(p.ActiveBoosts);
                for (const Ptr<BoostItem>& boost : p.ActiveBoosts) records.push_back(boost->SaveToDict());
            });
        d.Records(
            "FTETracker", [&] { p.FTETracker.clear(); },
            [&](const Value& record) {
                const std::string& key = record["KEY"].Text();
                if (!p.FTETracker.Contains(key)) p.FTETracker.Set(key, record.Contains("VALUE") ? record["VALUE"].To<int64_t>() : 1);
            },
            [&](ValueList& records) {
                for (const auto& [key, count] : p.FTETracker) records.push_back(ValueMap{{"KEY", key}, {"VALUE", count}});
            });
        d("IsBeingNewSubscription", p.IsBeingNewSubscription, p.HaveAnyGroupIsSubscriber());
        d("NeedRemoveJQVS", p.NeedRemoveJQVSAfterFFBrawl);
        d("DidShowInfo", p.didShowInfo);
        d("search_invasion_team_end", p.SearchInvasionTeamEndTime);
        d("invasion_tutorial_state", p.InvasionTutorialState);
        d("FirstChatSent", p.firstChatSent, DateTime::FromUnix(0));
        d("TotalChatSent", p.totalChatSent);
        d("SBGEventPlayerData", p.sbgEventData, ValueMap());
        if constexpr (!Document::kReads) {
            ValueMap groups;
            for (const Ptr<PlayerSubsData>& subscription : p.playersubsDataList)
                groups.Set(subscription->SubscriptionGroupId, subscription->isNew);
            d("SubscriptionIsNewDatas", Value(groups));
        }
        d.Pairs("ActiveOfferIdsLogDate", "ActiveOfferIdsLog", p.ActiveOfferIdsLog);
        d("is_wrestler_level_updated", p.isWrestlerLevelUpdated);
        d.Custom(
            "LastActiveREB", [&](const Value& text) { p.listLastRBEActive = ReadLastContests(text.Text()); },
            [&] { return WriteLastContests(p.listLastRBEActive); });
        d.Keep("AlreadyTriggerLastRBEExpired", p.alreadyTriggerLastREBExpired);
        d.Keep("BR_MD5Signature", p.BR_DataSignature);
        d.Keep("BR_LastedUpdateTime", p.BR_LastedUpdateTime);
        d("NewRunes", p.NewRunes, ValueMap());
        d("NewBelts", p.NewBelts, ValueMap());
        d.Sparse("BeltInvenLST", p.BeltInvenLST);
        d.Sparse("RuneInvenLST", p.RuneInvenLST);
        d.Sparse("SkillRuneInvenLST", p.SkillRuneInvenLST);
        d.Sparse("SkillRuneCurrencyLastUpdate", p.SkillRuneCurrencyLastUpdate);
        d.Sparse("SkillRuneCurrencyNextUpdate", p.SkillRuneCurrencyNextUpdate);
        d.Custom(
            "BeltRuneTuts",
            [&](const Value& tutorials) { // joins those known already
                for (const Value& tutorial : tutorials.List())
                    if (std::string id = tutorial.To<std::string>(); !p.BeltRuneTutorials.Contains(id)) p.BeltRuneTutorials.Add(id);
            },
            [&] { return Write(p.BeltRuneTutorials); });
        d("PlayerDailyMissionProgress", p.PlayerDailyMissionProgress, ValueMap());
        d("PlayerLaurelProgress", p.PlayerLaurelProgress, ValueMap());
        d("ListRBETriggered", p.ListRBETriggered);
        d.Keep("isSkipedReactivationTutorial", p.isSkipedReactivationTutorial);
        d.Keep("isAlreadyCompleteReactivationTutorial", p.isAlreadyCompleteReactivationTutorial);
        d.Custom(
            "R55ReactivationReward",
            [&](const Value& reward) {
                if (p.R55ReactivationReward.empty()) p.R55ReactivationReward = reward.Text();
            },
            [&] { return p.R55ReactivationReward; });
    }
};

void LKPlayerData::LoadFromDict(const Value& section)
{
    InitPlayerSubsData();
    Reader reader(section);
    PlayerSection::Rows(reader, *this);
    if (!section.Contains("BeltRuneTuts")) BeltRuneTutorials.clear();
    reader("vip_end", vipEndTime);
    reader("vip_point", vipPoint);
    if (BoostController::HasInstance()) BoostController::Instance()->InitLegalBoosts();
}

template <class Document>
static void ResourceRows(Document& d, LKResourceData& r)
{
    d("HealthPackLastUpdated", r.HealthPackLastUpdated);
    d.Custom(
        "Badges", [&](const Value& list) { r.DeserializeBadges(list); },
        [&] {
            ValueList records;
            for (const Ptr<BadgeItem>& badge : r.Badges) {
                Value record = ValueMap();
                badge->SaveToDict(record);
                records.push_back(record);
            }
            return records;
        });
    d.Custom(
        "WrestlerSorts", [&](const Value& list) { r.DeserializeWrestlerSorts(list); },
        [&] {
            ValueList records;
            for (const Ptr<SortEntry>& sort : r.WrestlerSorts) records.push_back(sort->SaveToDict());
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

void PlayerSaveData::LoadFromDict(const Value& document)
{
    auto read = [&](std::string_view key, auto& record) {
        const Value* section = document.Find(key);
        if (section && !section->IsNull()) record.LoadFromDict(*section);
    };
    read("PlayerData", *PlayerData);
    read("ResourceData", *ResourcesData);
    read("TournamentData", *TournamentData);
    read("PVEProgressionData", *PVEProgressionData);
}

void PlayerSaveData::LoadFromDict_New(const Value& playerData) { PlayerData->LoadFromDict_New(playerData); }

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
