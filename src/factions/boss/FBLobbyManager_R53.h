#pragma once
#include "core/Singleton.h"

class Value;
class WrestlerItem;
struct FBRoomData_R53;
struct FBRoomSlotData_R53;

// The lobby in which players gather against the faction boss.
class FBLobbyManager_R53 : public Singleton<FBLobbyManager_R53> {
    COMPONENT(FBLobbyManager_R53, Singleton<FBLobbyManager_R53>)
public:
    static constexpr std::string_view DEEP_LINK_URL = "larkspur://dat.Action.faction_boss/"; // then "ROOM/KIND"

    bool IsPlayerJoinedRoom() const;      // and waits there for its battle
    static bool CanAccessBattleFeature(); // the player's faction has unlocked a boss, and it is time to fight
    void WrestlerUpgrade(const Ptr<WrestlerItem>& superstar);
    void WrestlerAssignMove(const Ptr<WrestlerItem>& superstar);
    void WrestlerUpdateTrainer(const std::string& superstarId);
    void WrestlerEquipSkin(const Ptr<WrestlerItem>& superstar);
    void EnterStartedRoom(Ptr<FBRoomData_R53> room) { m_started = std::move(room); }
    const Ptr<FBRoomData_R53>& GetStartedRoomData() const { return m_started; } // whose battle runs or is about to begin; none outside
    void CloseStartedRoom(bool notesVictory);            // a victory raises the highest difficulty that the player has beaten
    void StartBattleLocal(const Value& place);           // tells the room where its battle is
    static List<std::string> GetSelectedConsumablesID(); // what the player takes into a battle
    void OnPlayerTapOnToast(const std::string& url);
    void OnTapInvitationToastInBattle(const std::string& roomId); // asks whether to leave the battle for that room
    void OnQuitBattleConfirm(const std::string& info);            // leaves it; the results then lead to the lobby
    void OnGoToWrestlerManageScreen(const Ptr<WrestlerItem>& superstar);
    Ptr<FBRoomSlotData_R53> GetPlayerSlot(const FBRoomData_R53& room) const; // none for whoever is not in it

private:
    Ptr<FBRoomData_R53> m_started;
};
