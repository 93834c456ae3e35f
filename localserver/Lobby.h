#pragma once
#include "engine/core/Value.h"
#include "localserver/people/Person.h"

#include <functional>
#include <string>

class Call;
class SampleContent;

// Rooms in which players meet before they face a boss together. The others are the mates of the player's faction: they join him, get
// ready, talk, dawdle, lose their connection, or stay away, and have rooms of their own. A room of the player's outlives the server.
class Lobby {
public:
    // Calls the game back, after the answer to its own call has gone out.
    using Event = std::function<void(const std::string& name, const ValueList& arguments)>;
    using After = std::function<void(int milliseconds, std::function<void()> work)>;

    // `isOpen`: whether the game listens.
    Lobby(const Value& player, const SampleContent& content, Event event, After after, std::function<bool()> isOpen)
        : m_player(player), m_content(content), m_event(std::move(event)), m_after(std::move(after)), m_isOpen(std::move(isOpen))
    {
    }
    // Throws std::runtime_error for a method that no lobby has.
    Value Call(const std::string& method, const ValueList& arguments);

    std::string entrance;           // where the game reaches this server
    std::function<void()> onBattle; // one begins for the player

private:
    using Answer = Value (Lobby::*)(const ValueList& arguments);
    struct Method {
        const char* name;
        Answer answer;
    };
    static const Method kMethods[];

    Value GetLobbyData(const ValueList&);
    Value CreateRoom(const ValueList& arguments);
    Value JoinRoom(const ValueList& arguments);
    Value LeaveRoom(const ValueList&);
    Value UpdatePersonalData(const ValueList& arguments);
    Value StartBattle(const ValueList& arguments);
    Value StartBattleNoMin(const ValueList& arguments);
    Value StartBattleLocal(const ValueList& arguments);
    Value KickPlayer(const ValueList& arguments);
    Value GetAvailablePlayers(const ValueList&);
    Value GetUnavailablePlayers(const ValueList&);
    Value InvitePlayers(const ValueList& arguments);
    Value UpdateRoomData(const ValueList& arguments);
    Value ChangeRoomMode(const ValueList&);
    Value RoomDisband(const ValueList&);
    Value CountinueFindGlobalLobby(const ValueList&);
    Value SendChat(const ValueList& arguments);

    // ---- The player's room

    std::string Self() const { return m_player["id"].Text(); }
    Value Own() const; // null without one
    Value Enter(const Value& room, const Value& slot, const char* event);
    void Leave(const Value& room, const std::string& user);
    void Block(const char* reason, const std::string& room, int64_t seconds); // he may join nobody for a while
    bool IsLeader(const Value& room) const;
    bool IsIn(const Value& room) const; // the player
    void Begin(const Value& room);
    Value EndOpenRoom(const std::string& reason);

    // ---- The others

    void Later(const Value& room, double seconds, std::function<void(const Value& room)> deed); // unless it has closed by then
    std::vector<Person> MatesInNoRoom() const;
    std::vector<Person> FreeMates(bool free) const; // those who could come, or the rest
    Value SlotOf(const Person& person, bool isLeader) const;
    void LetMatesCome(const Value& room, double seconds);
    void Come(const Value& room, const Person& person);
    void Tell(const Value& room, const std::string& user, const char* action);
    void Say(const Value& room, const char* place, double seconds);
    void BeginWhenAllAreReady(const Value& room);
    void OpenRoomOfMates();
    void Live(); // rooms of mates come and go while the player is in the lobby
    void Search(const Value& room);
    std::string BossOf(const Value& room) const;
    std::string RunningEvent() const; // its id; empty without one

    Value m_player;
    const SampleContent& m_content;
    Event m_event;
    After m_after;
    std::function<bool()> m_isOpen;
    Value m_rooms = ValueMap{};
    std::string m_eventId, m_factionId; // in which they have been opened
    bool m_isAlive = false;
    uint64_t m_made = 0; // rooms and other chances so far
    int m_blocks = 0;    // so far
};
