#include "localserver/Lobby.h"

#include "engine/core/Json.h"
#include "localserver/Answers.h"

#include <stdexcept>

Value Lobby::Done(const std::string& result) const { return ValueMap{{"Success", true}, {"Code", 0}, {"Message", ""}, {"Result", result}}; }

Value Lobby::Call(const std::string& method, const ValueList& arguments)
{
    std::string self = m_player["id"].Text();
    Value room = m_rooms.size() > 0 ? m_rooms.Map().ValueAt(0) : Value();
    if (method == "GetLobbyData") return m_rooms;
    if (method == "CreateRoom") {
        Value made = arguments[0];
        std::string id = "room-" + NewId();
        made.Set("Id", id);
        made.Set("slotsData", ValueMap{{self, arguments[1]}});
        m_rooms = ValueMap{{id, made}};
        m_event("RoomCreated", {m_rooms});
    } else if (method == "GetUnavailablePlayers") {
        m_event("UnavailablePlayers", {ValueList{}});
    } else if (method == "SendChat") {
        m_event("Chat", {self, arguments[0], NowSeconds()});
    } else if (room.IsNull()) {
        return ValueMap{{"Success", false}, {"Code", 1}, {"Message", "There is no such room."}, {"Result", ""}};
    } else if (method == "JoinRoom" || method == "UpdatePersonalData") {
        Value slot = arguments[method == "JoinRoom" ? 1 : 0];
        room["slotsData"].Set(self, slot);
        m_event("RoomMemberUpdate",
            {ValueMap{{room["Id"].Text(), ValueMap{{self, slot}}}}, room, method == "JoinRoom" ? Value("JoinRoom") : arguments[1]});
    } else if (method == "LeaveRoom") {
        m_rooms = ValueMap{};
        m_event("RoomMemberLeave", {room, self, nullptr});
    } else if (method == "InvitePlayers") {
        return Done(Json::Write(room));
    } else if (method == "ChangeRoomMode") {
        room.Set("isGlobal", true);
        room.Set("startFindAt", NowSeconds());
        m_event("ChangeRoomModeGlobal", {room});
    } else {
        throw std::runtime_error("There is no method " + method);
    }
    return Done();
}
