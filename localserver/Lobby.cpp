#include "localserver/Lobby.h"

#include "engine/core/Json.h"
#include "localserver/Answers.h"
#include "localserver/battle/BattleSocket.h"
#include "localserver/battle/Fighter.h"
#include "localserver/people/Club.h"
#include "localserver/people/Lineup.h"
#include "localserver/people/Talk.h"
#include "localserver/Roster.h"
#include "localserver/RunningWeeks.h"
#include "localserver/SampleContent.h"

#include <algorithm>
#include <set>
#include <stdexcept>

using BattleServer::Now;

namespace {

constexpr int kPlaces = 4;
constexpr int kSearch = 20; // s
constexpr const char* kRegion = "EU";
constexpr const char* kStyles[] = {"Focused", "Chaotic", "Aggressive", "Defensive"};

enum About : uint64_t { OfDawdler = 701, OfGap, OfRoom, OfBreaker, OfGuest, OfSuperstar };

// What the lobby refuses. The game has a text for each.
enum class No {
    Room = -53000,
    TooManyRooms = -53001,
    Full = -53002,
    TooFew = -53004,
    NotReady = -53005,
    Leader = -53007,
    Ready = -53013,
    InMatch = -43200,
    Joined = -43201,
    NotJoined = -43203
};

Value Result(bool success, int code, const std::string& result = "")
{
    return ValueMap{{"Success", success}, {"Code", code}, {"Message", ""}, {"Result", result}};
}
Value Done(const std::string& result = "") { return Result(true, 0, result); }
Value Refused(No why) { return Result(false, int(why)); }

const Value& SlotsOf(const Value& room) { return room["slotsData"]; }
bool IsReady(const Value& slot) { return slot["isReady"].To<bool>(); }
std::string IdOf(const Value& room) { return room["Id"].Text(); }
bool IsSearching(const Value& room) { return room["isGlobal"].To<bool>() && room["startFindAt"].To<int64_t>() != 0; }

int64_t Tunable(const SampleContent& content, const char* name, int64_t otherwise)
{
    const Value row = content.Row("MiscParams", name);
    return row ? row["Value"].To<int64_t>() : otherwise;
}

} // namespace

const Lobby::Method Lobby::kMethods[] = {{"GetLobbyData", &Lobby::GetLobbyData}, {"CreateRoom", &Lobby::CreateRoom},
    {"JoinRoom", &Lobby::JoinRoom}, {"LeaveRoom", &Lobby::LeaveRoom}, {"UpdatePersonalData", &Lobby::UpdatePersonalData},
    {"StartBattle", &Lobby::StartBattle}, {"StartBattleNoMin", &Lobby::StartBattleNoMin}, {"StartBattleLocal", &Lobby::StartBattleLocal},
    {"KickPlayer", &Lobby::KickPlayer}, {"GetAvailablePlayers", &Lobby::GetAvailablePlayers},
    {"GetUnavailablePlayers", &Lobby::GetUnavailablePlayers}, {"InvitePlayers", &Lobby::InvitePlayers},
    {"UpdateRoomData", &Lobby::UpdateRoomData}, {"ChangeRoomMode", &Lobby::ChangeRoomMode}, {"RoomDisband", &Lobby::RoomDisband},
    {"CountinueFindGlobalLobby", &Lobby::CountinueFindGlobalLobby}, {"SendChat", &Lobby::SendChat}};

Value Lobby::Call(const std::string& method, const ValueList& arguments)
{
    for (const Method& known : kMethods)
        if (method == known.name) return (this->*known.answer)(arguments);
    throw std::runtime_error("There is no method " + method);
}

// ---- The player's room. The record keeps it.

Value Lobby::Own() const
{
    const Value* room = m_player.Find("boss_room");
    return room && !room->IsNull() ? *room : Value();
}

bool Lobby::IsLeader(const Value& room) const
{
    const Value* own = SlotsOf(room).Find(Self());
    return own && (*own)["isLeader"].To<bool>();
}

// Whoever leaves his faction has left its rooms, too.
bool Lobby::IsIn(const Value& room) const
{
    const Value* own = SlotsOf(room).Find(Self());
    return own && (*own)["factionId"].Text() == Club(m_player).Id();
}

// Whoever comes back from a battle finds its room closed; from anywhere else, he finds it as it was. Each boss and each faction has rooms
// of its own.
Value Lobby::GetLobbyData(const ValueList&)
{
    const std::string event = RunningEvent(), faction = Club(m_player).Id();
    const bool isElsewhere = m_eventId != event || m_factionId != faction;
    m_eventId = event;
    m_factionId = faction;
    if (isElsewhere) m_rooms = ValueMap{};
    if (const Value room = Own(); room && room["eventId"] != Value(m_eventId)) m_player.Set("boss_room", nullptr);
    if (const Value room = Own()) {
        const bool isNew = !m_rooms.Contains(IdOf(room));
        if (room["isInMatch"].To<bool>() || !IsIn(room)) {
            m_rooms.Map().Remove(IdOf(room));
            m_player.Set("boss_room", nullptr);
            if (const Value battle = m_player["battle"]; battle && battle.Contains("is_deserted")) {
                battle.Map().Remove("is_deserted");
                Block("Quit", IdOf(room), Tunable(m_content, "FBQuitterBlockTime", 300));
            }
        } else if (isNew) {
            m_rooms.Set(IdOf(room), room);
            for (const auto& [id, slot] : SlotsOf(room).Map())
                if (id != Self() && !IsReady(slot))
                    Later(room, 5, [this, id = std::string(id)](const Value& same) {
                        if (!SlotsOf(same).Contains(id)) return;
                        SlotsOf(same)[id].Set("isReady", true);
                        Tell(same, id, "Ready");
                        if (!IsLeader(same)) BeginWhenAllAreReady(same);
                    });
            if (!IsLeader(room)) BeginWhenAllAreReady(room);
            LetMatesCome(room, 8);
        }
        if (Own() && IsSearching(room) && (isNew || Now() > room["startFindAt"].To<int64_t>() + kSearch)) Search(room); // the end got lost
    }
    if ((isElsewhere || !m_isAlive) && Club(m_player) && !BossOf(ValueMap{{"bossDifficulty", 1}}).empty()) {
        for (int i = 0; i < 3; ++i) OpenRoomOfMates();
        if (!std::exchange(m_isAlive, true)) Live();
    }
    return m_rooms;
}

Value Lobby::Enter(const Value& room, const Value& slot, const char* event)
{
    slot.Set("joinTime", Now());
    slot.Set("factionId", Club(m_player).Id());
    SlotsOf(room).Set(Self(), slot);
    m_rooms.Set(IdOf(room), room);
    m_player.Set("boss_room", room);
    if (std::string(event) == "RoomCreated") m_event(event, {ValueMap{{IdOf(room), room}}});
    else Tell(room, Self(), "JoinRoom");
    return Done();
}

Value Lobby::CreateRoom(const ValueList& arguments)
{
    if (Own()) return Refused(No::Joined);
    if (m_rooms.Count() >= Tunable(m_content, "MaxFBLobbyPerFaction", 8)) return Refused(No::TooManyRooms);
    const Value room = arguments.at(0);
    if (BossOf(room).empty()) return Refused(No::Room);
    room.Set("Id", "room-" + NewId());
    room.Set("eventId", RunningEvent());
    room.Set("serverRegion", kRegion);
    room.Set("slotsData", ValueMap{});
    Enter(room, arguments.at(1), "RoomCreated");
    LetMatesCome(room, 5);
    return Done();
}

Value Lobby::JoinRoom(const ValueList& arguments)
{
    const Value* room = m_rooms.Find(arguments.at(0).Text());
    if (!room) return Refused(No::Room);
    if (Own()) return Refused(No::Joined);
    if ((*room)["isInMatch"].To<bool>()) return Refused(No::InMatch);
    if (SlotsOf(*room).Count() >= kPlaces) return Refused(No::Full);
    Enter(*room, arguments.at(1), "RoomMemberUpdate");
    Say(*room, Talk::kAnswer, 6);
    // They don't wait for ever.
    const double patience = double(Tunable(m_content, "FBTimeToKickMember", 30)) + 15;
    Later(*room, patience, [this, since = SlotsOf(*room)[Self()]["joinTime"].To<int64_t>()](const Value& same) {
        const Value* own = SlotsOf(same).Find(Self());
        if (!own || IsReady(*own) || IsLeader(same) || (*own)["joinTime"].To<int64_t>() != since) return; // he has come back meanwhile
        SlotsOf(same).Map().Remove(Self());
        m_player.Set("boss_room", nullptr);
        Block("Kick", IdOf(same), Tunable(m_content, "FBTimeToJoinLobbyAfterKick", 60));
        m_event("RoomMemberKicked", {same, Self()});
    });
    return Done();
}

void Lobby::Block(const char* reason, const std::string& room, int64_t seconds)
{
    const auto tell = [this](const char* why, const ValueList& rooms, int64_t end) {
        m_event("UserBlockedInfo", {Self(), ValueMap{{"UnlockTime", end}, {"RoomIds", rooms}, {"NumberQuit", 0}, {"Reason", why}}});
    };
    tell(reason, {room}, Now() + seconds);
    // That room is closed to him for longer.
    m_after(int(std::max(seconds, Tunable(m_content, "FBQuitterBlockTime", 300))) * 1000, [this, tell, block = ++m_blocks] {
        if (block == m_blocks) tell("", {}, 0);
    });
}

// The next one leads.
void Lobby::Leave(const Value& room, const std::string& user)
{
    const bool wasLeader = SlotsOf(room)[user]["isLeader"].To<bool>();
    SlotsOf(room).Map().Remove(user);
    Value leader;
    if (wasLeader && SlotsOf(room).Count() > 0) {
        leader = SlotsOf(room).Map().ValueAt(0);
        leader.Set("isLeader", true);
        leader.Set("isReady", true);
    }
    m_event("RoomMemberLeave", {room, user, leader});
    if (SlotsOf(room).Count() == 0) m_rooms.Map().Remove(IdOf(room));
}

Value Lobby::LeaveRoom(const ValueList&)
{
    const Value room = Own();
    if (!room) return Refused(No::NotJoined);
    if (room["isInMatch"].To<bool>()) return Refused(No::InMatch);
    m_player.Set("boss_room", nullptr);
    Leave(room, Self());
    return Done();
}

Value Lobby::UpdatePersonalData(const ValueList& arguments)
{
    const Value room = Own();
    if (!room || !SlotsOf(room).Contains(Self())) return Refused(No::NotJoined);
    if (room["isInMatch"].To<bool>()) return Refused(No::InMatch);
    const Value slot = arguments.at(0), before = SlotsOf(room)[Self()];
    for (const char* field : {"isLeader", "joinTime", "factionId"}) slot.Set(field, before[field]); // not for the game to say
    SlotsOf(room).Set(Self(), slot);
    Tell(room, Self(), arguments.at(1).Text().c_str());
    if (!IsLeader(room)) BeginWhenAllAreReady(room);
    return Done();
}

Value Lobby::UpdateRoomData(const ValueList& arguments)
{
    const Value room = Own();
    if (!room || !IsLeader(room)) return Refused(No::Leader);
    for (const char* field : {"bossInfo", "bossDifficulty"}) room.Set(field, arguments.at(0)[field]);
    m_event("RoomUpdate", {ValueMap{{IdOf(room), room}}, "Unknown"});
    return Done();
}

// ---- The battle

static Value EventNow(const SampleContent& content) { return RunningWeeks::RowAt(content, "BossEvents", "Quests", "End", NowSeconds()); }

std::string Lobby::RunningEvent() const
{
    const Value event = EventNow(m_content);
    return event ? event["ID"].Text() : "";
}
std::string Lobby::BossOf(const Value& room) const
{
    const Value event = EventNow(m_content);
    if (event && event.Contains("Bosses"))
        for (const Value& id : event["Bosses"].List())
            if (const Value boss = m_content.Row("Boss", id.Text()); boss && boss["A1"] == room["bossDifficulty"]) return id.Text();
    return {};
}

Value Lobby::StartBattle(const ValueList& arguments)
{
    const Value room = Own();
    if (!room || !IsLeader(room)) return Refused(No::Leader);
    if (room["isInMatch"].To<bool>()) return Refused(No::InMatch);
    int64_t ready = 0;
    for (const auto& [id, slot] : SlotsOf(room).Map()) ready += id == Self() || IsReady(slot);
    if (ready < Tunable(m_content, "FBMemberReadyRequirement", 1)) return Refused(No::TooFew);
    if (ready < SlotsOf(room).Count()) return Refused(No::NotReady);
    return StartBattleNoMin(arguments);
}
Value Lobby::StartBattleNoMin(const ValueList& arguments)
{
    const Value room = Own();
    if (!room || !IsLeader(room)) return Refused(No::Leader);
    for (const char* field : {"battleInfo", "consumables"}) SlotsOf(room)[Self()].Set(field, arguments.at(0)[field]);
    Begin(room);
    return Done();
}
Value Lobby::StartBattleLocal(const ValueList& arguments)
{
    m_event("StartBattleLocal", {arguments.at(0)});
    return Done();
}

void Lobby::Begin(const Value& room)
{
    const std::string id = NewId();
    const Value infos = ValueMap{};
    for (const auto& [user, slot] : SlotsOf(room).Map()) infos.Set(user, Json::Parse(slot["battleInfo"].Text()));
    room.Set("isInMatch", true);
    if (onBattle) onBattle();
    m_player.Set("battle", ValueMap{{"id", id}, {"quest", ""}, {"difficulty", 0}, {"kind", "boss"}, {"battle_data", Json::Write(infos)},
                               {"boss", BossOf(room)}, {"began", NowSeconds()}, {"mates", SlotsOf(room).Count() - 1}});
    m_player.Set("battle_result", nullptr);
    const Value place =
        ValueMap{{"battle_id", id}, {"server_address", "local"}, {"token", NewId()}, {"battle_domain", "ws://" + entrance + "/"}};
    const Value message = ValueList{Message::START_BOSS_BATTLE, 0, ValueList{place}};
    m_event("RoomUpdate", {ValueMap{{IdOf(room), room}}, "StartBattle"});
    m_event("StartBattle", {Json::Write(ValueMap{{"success", true}, {"data", ValueList{message}}})});
}

static bool AreAllReady(const Value& room)
{
    for (const auto& [id, slot] : SlotsOf(room).Map())
        if (!IsReady(slot)) return false;
    return true;
}
void Lobby::BeginWhenAllAreReady(const Value& room)
{
    if (!AreAllReady(room) || SlotsOf(room).Count() < 2) return;
    Later(room, 3, [this](const Value& same) {
        if (IsIn(same) && AreAllReady(same) && !IsLeader(same)) Begin(same);
    });
}

// ---- What a leader does

Value Lobby::KickPlayer(const ValueList& arguments)
{
    const Value room = Own();
    const std::string user = arguments.at(0).Text();
    if (!room || !IsLeader(room)) return Refused(No::Leader);
    const Value* member = SlotsOf(room).Find(user);
    if (!member || user == Self()) return Refused(No::NotJoined);
    if (IsReady(*member)) return Refused(No::Ready);
    SlotsOf(room).Map().Remove(user);
    if (!room.Contains("removed")) room.Set("removed", ValueList());
    room["removed"].List().push_back(user);
    m_event("RoomMemberKicked", {room, user});
    return Done();
}

static ValueList Describe(const std::vector<Person>& people)
{
    ValueList list;
    for (const Person& person : people) list.push_back(ValueMap{{"UserId", person.Id()}, {"LastInviteTime", 0}, {"InBossMatch", false}});
    return list;
}
Value Lobby::GetAvailablePlayers(const ValueList&)
{
    m_event("AvailablePlayers", {Value(Describe(FreeMates(true)))});
    return Done();
}
Value Lobby::GetUnavailablePlayers(const ValueList&)
{
    m_event("UnavailablePlayers", {Value(Describe(FreeMates(false)))});
    return Done();
}

// Half of them come; the others have something better to do.
Value Lobby::InvitePlayers(const ValueList& arguments)
{
    const Value room = Own();
    if (!room || !IsLeader(room)) return Refused(No::Leader);
    room.Set("leaderLastInviteTime", Now());
    for (const Value& user : arguments.at(0).List()) {
        const Person person = Person::Find(user.Text());
        if (person.number == Person::kNobody) continue;
        room["invitedUserIds"].List().push_back(user);
        room["InviteUserInfos"].List().push_back(ValueMap{{"UserId", user}, {"InvitedTime", Now()}});
        const uint64_t luck = Fate(IdOf(room), ++m_made, OfGuest);
        if (luck % 2 == 0) Later(room, 4 + double(luck % 20), [this, person](const Value& same) { Come(same, person); });
    }
    return Done(Json::Write(room));
}

// ---- Strangers

Value Lobby::ChangeRoomMode(const ValueList&)
{
    const Value room = Own();
    if (!room || !IsLeader(room)) return Refused(No::Leader);
    if (room["isGlobal"].To<bool>()) return EndOpenRoom("Toggle");
    room.Set("isGlobal", true);
    Search(room);
    return Done();
}

void Lobby::Search(const Value& room)
{
    room.Set("startFindAt", Now());
    m_event("ChangeRoomModeGlobal", {room});
    Later(room, kSearch, [this, since = room["startFindAt"]](const Value& same) {
        if (!IsSearching(same) || same["startFindAt"] != since) return; // given up, or begun anew
        const uint64_t luck = Fate(IdOf(same), ++m_made, OfGuest);
        if (luck % 5 == 0) return m_event("MatchNotFound", {same});
        same.Set("startFindAt", 0);
        const Crowd strangers = Crowd::Some(kPlaces, luck);
        for (int i = 0; i < kPlaces && SlotsOf(same).Count() < kPlaces; ++i) Come(same, Person(strangers.At(i)));
        m_event("Matchmaking",
            {same, ValueMap{{"HostRoomId", same["Id"]}, {"HostPrivateIp", ""}, {"RoomsIds", ValueList{}}, {"PrivateIps", ValueList{}}}});
    });
}

// The room is for its own faction again.
Value Lobby::EndOpenRoom(const std::string& reason)
{
    const Value room = Own();
    if (!room || !IsLeader(room)) return Refused(No::Leader);
    room.Set("isGlobal", false);
    room.Set("startFindAt", 0);
    const Value own = SlotsOf(room)[Self()]["factionId"];
    std::vector<std::string> strangers;
    for (const auto& [id, slot] : SlotsOf(room).Map())
        if (slot["factionId"] != own) strangers.push_back(id);
    for (const std::string& id : strangers) SlotsOf(room).Map().Remove(id);
    m_event("ChangeRoomModeFaction", {room, reason});
    return Done();
}
Value Lobby::RoomDisband(const ValueList&) { return EndOpenRoom("Disband"); }
Value Lobby::CountinueFindGlobalLobby(const ValueList&)
{
    const Value room = Own();
    if (!room || !IsLeader(room)) return Refused(No::Leader);
    Search(room);
    return Done();
}

// ---- The chat

Value Lobby::SendChat(const ValueList& arguments)
{
    const Value text = arguments.at(0), room = Own();
    if (!room) return Refused(No::NotJoined);
    m_event("Chat", {Self(), text, Now()});
    Say(room, Talk::kAnswer, 4);
    return Done();
}

void Lobby::Say(const Value& room, const char* place, double seconds)
{
    Later(room, seconds, [this, place](const Value& same) {
        const uint64_t luck = Fate(IdOf(same), ++m_made);
        for (const auto& [id, slot] : SlotsOf(same).Map())
            if (id != Self()) return m_event("Chat", {id, Talk::Line(m_content, m_player, place, luck), Now()});
    });
}

// ---- The others

void Lobby::Later(const Value& room, double seconds, std::function<void(const Value&)> deed)
{
    m_after(int(seconds * 1000), [this, id = IdOf(room), deed = std::move(deed)] {
        const Value* same = m_rooms.Find(id);
        if (same && !(*same)["isInMatch"].To<bool>()) deed(Value(*same));
    });
}

std::vector<Person> Lobby::MatesInNoRoom() const
{
    std::set<std::string> busy;
    for (const auto& [roomId, room] : m_rooms.Map())
        for (const auto& [id, slot] : SlotsOf(room).Map()) busy.insert(id);
    std::vector<Person> mates = Club(m_player).Members();
    std::erase_if(mates, [&](const Person& person) { return busy.contains(person.Id()); });
    return mates;
}

std::vector<Person> Lobby::FreeMates(bool free) const
{
    std::set<int> idle;
    for (const Person& person : MatesInNoRoom())
        if (person.IsAwake(NowSeconds())) idle.insert(person.number);
    std::vector<Person> mates = Club(m_player).Members();
    std::erase_if(mates, [&](const Person& person) { return idle.contains(person.number) != free; });
    return mates;
}

Value Lobby::SlotOf(const Person& person, bool isLeader) const
{
    const Request none;
    const ::Call call(none, m_player, m_content);
    constexpr int kBest = 4; // he brings one of these
    const ValueList team = LineupOf(call, person, kBest);
    const Value chosen = team.empty() ? Value() : team[Fate(uint64_t(person.number), OfSuperstar) % team.size()];
    const std::string superstar = chosen ? chosen["ID"].Text() : "";
    const Value row = m_content.Row("Wrestler", superstar), group = row ? m_content.Row("SSGroup", row["E8"].Text()) : Value();
    const auto style = group ? std::ranges::find(kStyles, group["C6"].Text()) - std::begin(kStyles) : 0;
    std::vector<std::string> breakers;
    for (const Value& breaker : m_content.Table("BossBreaker").List())
        if (breaker["A"].To<int64_t>() == style) breakers.push_back(breaker["ID"].Text());
    const int level = 1 + int(9 * person.Ability());
    const ValueList moves = row ? FirstLoadoutOf(row) : ValueList();
    const std::string breaker = breakers.empty() ? "" : breakers[Fate(uint64_t(person.number), OfBreaker) % breakers.size()];
    // As the others' games send it: the battle takes from it with whom and with what each comes.
    const Value fighter =
        ValueMap{{"ID", superstar}, {"Level", row ? chosen["Level"] : Value(1)}, {"Loadout", moves}, {"BBID", breaker}, {"BBLV", 1}};
    const Value battle = ValueMap{{"playerID", person.Id()}, {"playerWrestlersList", ValueList{fighter}}};
    return ValueMap{{"ID", person.Id()}, {"playerName", person.Name()}, {"isLeader", isLeader}, {"ssID", superstar},
        {"talent", row ? BattleServer::Fighter::Read(BattleServer::Tables(m_content, 0), fighter, {}).talent : 0},
        {"equippedSkinVisualID", ""}, {"bossbreakerID", breaker}, {"bossbreakerLevel", 1}, {"joinTime", Now()}, {"isReady", isLeader},
        {"battleInfo", Json::Write(battle)},
        {"factionId", Club(m_player).Has(person.number) ? Club(m_player).Id() : Faction::Of(person).Id()}, {"highestBossDifficulty", level},
        {"region", kRegion}, {"consumables", ValueList{}}, {"trainersId", ValueList{}},
        {"abilitiesId", ValueList(moves.begin(), moves.begin() + std::min<ptrdiff_t>(3, std::ssize(moves)))}, {"isOnline", true}};
}

void Lobby::Tell(const Value& room, const std::string& user, const char* action)
{
    m_event("RoomMemberUpdate", {ValueMap{{IdOf(room), ValueMap{{user, SlotsOf(room)[user]}}}}, room, action});
}

// One after the other, as long as the player is there and has not asked strangers: those who are awake, or else whom the noise wakes.
void Lobby::LetMatesCome(const Value& room, double seconds)
{
    constexpr double kBetweenTwo = 11;
    Later(room, seconds, [this](const Value& same) {
        if (!IsIn(same)) return;
        std::vector<Person> mates = FreeMates(true);
        if (mates.empty()) mates = MatesInNoRoom();
        if (const Value* removed = same.Find("removed"))
            std::erase_if(mates, [&](const Person& person) { return removed->List().Contains(Value(person.Id())); });
        if (!same["isGlobal"].To<bool>() && !mates.empty()) Come(same, mates[Fate(IdOf(same), ++m_made) % mates.size()]);
        LetMatesCome(same, kBetweenTwo);
    });
}

// One in twelve never gets ready; and one in six loses the connection on the way, and comes back.
void Lobby::Come(const Value& room, const Person& person)
{
    constexpr double kReady = 10;
    const std::string id = person.Id();
    if (SlotsOf(room).Count() >= kPlaces || SlotsOf(room).Contains(id)) return;
    SlotsOf(room).Set(id, SlotOf(person, false));
    Tell(room, id, "JoinRoom");
    const uint64_t luck = Fate(IdOf(room), ++m_made, OfDawdler) % 12; // another time he may be quicker
    if (luck % 6 == 1) Say(room, Talk::kSofa, 4);
    if (luck % 6 == 2)
        return Later(room, 6, [this, person](const Value& same) {
            if (!SlotsOf(same).Contains(person.Id())) return;
            Leave(same, person.Id());
            Later(same, 8, [this, person](const Value& again) {
                if (SlotsOf(again).Count() >= kPlaces || SlotsOf(again).Contains(person.Id())) return;
                SlotsOf(again).Set(person.Id(), SlotOf(person, false));
                SlotsOf(again)[person.Id()].Set("isReady", true);
                Tell(again, person.Id(), "JoinRoom");
            });
        });
    if (luck != 0)
        Later(room, kReady, [this, id](const Value& same) {
            if (!SlotsOf(same).Contains(id)) return;
            SlotsOf(same)[id].Set("isReady", true);
            Tell(same, id, "Ready");
            if (!IsLeader(same)) BeginWhenAllAreReady(same);
        });
}

// Enough of them stay free for a room of the player's.
void Lobby::OpenRoomOfMates()
{
    const uint64_t luck = Fate(uint64_t(NowSeconds() / 600), ++m_made, OfRoom);
    const std::vector<Person> mates = FreeMates(true);
    if (mates.size() < 2 * kPlaces) return;
    const Value room = ValueMap{{"Id", "mates-" + NewId()}, {"bossDifficulty", 1 + int(luck % 4)}, {"slotsData", ValueMap{}},
        {"isInMatch", false}, {"isGlobal", false}, {"serverRegion", kRegion}, {"createdTime", Now()}, {"bossInfo", ""},
        {"eventId", RunningEvent()}, {"leaderLastInviteTime", 0}, {"invitedUserIds", ValueList{}}, {"startFindAt", 0}, {"connectUri", ""},
        {"InviteUserInfos", ValueList{}}};
    if (BossOf(room).empty()) return;
    const size_t count = 1 + luck / 7 % 3;
    for (size_t i = 0; i < std::min(count, mates.size()); ++i) {
        const Person& mate = mates[(luck + i) % mates.size()];
        const Value slot = SlotOf(mate, i == 0);
        slot.Set("isReady", true);
        SlotsOf(room).Set(mate.Id(), slot);
    }
    m_rooms.Set(IdOf(room), room);
    m_event("RoomCreated", {ValueMap{{IdOf(room), room}}});
}

// Every minute something happens in the rooms of the others: one begins its battle, one ends it, one opens, one calls for the player.
void Lobby::Live()
{
    constexpr int kPace = 60000; // ms
    m_after(kPace, [this] {
        if (!m_isOpen()) {
            m_isAlive = false;
            return;
        }
        std::vector<Value> others;
        for (const auto& [id, room] : m_rooms.Map())
            if (!SlotsOf(room).Contains(Self())) others.push_back(room);
        const uint64_t luck = Fate(uint64_t(NowSeconds()), ++m_made, OfRoom);
        if (others.size() < 2) {
            OpenRoomOfMates();
        } else if (const Value room = others[luck % others.size()]; room["isInMatch"].To<bool>()) {
            m_rooms.Map().Remove(IdOf(room));
            m_event("RoomDelete", {room["Id"]});
        } else if (!Own() && SlotsOf(room).Count() < kPlaces && luck / 8 % 2 == 0) {
            m_event("Invite", {room["Id"], SlotsOf(room).Map().ValueAt(0)["playerName"], Now()});
        } else {
            room.Set("isInMatch", true);
            m_event("RoomUpdate", {ValueMap{{IdOf(room), room}}, "StartBattle"});
        }
        Live();
    });
}
