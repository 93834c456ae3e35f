#pragma once
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/members/FactionSocket.h"

// What somebody has said in a room.
struct FBRoomChatData {
    std::string userId, msg;
    int64_t time = 0; // Unix seconds
};

// The live connection of the boss lobby, for as long as the player may fight the boss. It keeps no rooms: what arrives goes to
// FBLobbyManager_R53, which also makes all calls. Only the chat of the player's room is kept here.
class FBLobbySocketManager : public FactionSocket<FBLobbySocketManager> {
    COMPONENT(FBLobbySocketManager, FactionSocket<FBLobbySocketManager>)
public:
    using PlayerAction = FBLobbyManager_R53::PlayerAction;

    void Init() override;
    void Close() { StartRoutine(CloseSocket()); }
    void GetLobbyData_ClientAction();
    // Calls a method of the lobby; the manager hears of its result, or that none will come. The input stays locked until then.
    void Call(std::string_view method, ValueList arguments, PlayerAction action, bool lockInput, Callback<> onSuccess = nullptr);
    void SendChatMessage_ClientAction(const std::string& message);
    void ShowConnectionError(PlayerAction action); // not in a battle, and after a lesson

    // ---- The chat of the player's room, the oldest line first

    const List<FBRoomChatData>& GetChatHistories() const { return chatHistories; }
    void ClearChatHistories();
    int GetUnreadChat() const { return unreadChat; }
    void ClearUnreadChat();
    Event<> onChat; // somebody has said something, or all of it has been read

    double battleStartTime = 0; // when the player asked for a battle, in seconds since the game began

    void OnEnabled() override;

protected:
    std::string GetAlias() const override { return "fb53"; }
    std::string GetAddress() override;
    void RegisterSocketEvent() override;
    void UnRegisterSocketEvent() override;
    void OnConnected() override;
    void OnError(const std::string& error) override;
    void OnAppFocused() override;

private:
    Routine AskForRooms();
    Routine Ask(std::string method, ValueList arguments, PlayerAction action, bool lockInput, Callback<> onSuccess);
    Routine SayLater(std::string message);
    Routine WarnAfterLesson(PlayerAction action);
    void TrackConnectionError(PlayerAction action) const;
    void Chat_ClientListener(std::string userId, std::string message, int64_t time);

    List<FBRoomChatData> chatHistories;
    int unreadChat = 0; // lines that came while the chat was closed
    RoutineHandle m_warning;
};
