#pragma once
#include "factions/members/FactionSocket.h"

// The live connection of the boss lobby, for as long as the player may fight the boss.
class FBLobbySocketManager : public FactionSocket<FBLobbySocketManager> {
    COMPONENT(FBLobbySocketManager, FactionSocket<FBLobbySocketManager>)
public:
    void Init() override;
    void GetLobbyData_ClientAction();

protected:
    std::string GetAlias() const override { return "fb53"; }
    std::string GetAddress() override;
    void RegisterSocketEvent() override;
    void UnRegisterSocketEvent() override;
    void OnConnected() override;
    void OnError(const std::string& error) override;
    void OnAppFocused() override;

private:
    void OnLobbyEvent();
};
