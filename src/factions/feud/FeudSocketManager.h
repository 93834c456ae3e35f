#pragma once
#include "factions/members/FactionSocket.h"

// The live connection of the feud, for as long as one runs. The server only announces; the game then asks for what is new.
class FeudSocketManager : public FactionSocket<FeudSocketManager> {
    COMPONENT(FeudSocketManager, FactionSocket<FeudSocketManager>)
public:
    void Init() override;

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    std::string GetAlias() const override { return "ff56 socket"; }
    std::string GetAddress() override;
    int GetReconnectMillisecondsDelay() const override { return 1500; }
    void RegisterSocketEvent() override;
    void OnConnected() override;
    void OnError(const std::string& error) override;
    void OnAppFocused() override;

private:
    static bool IsFeudActive();
    void RefreshData();
    void OnAnnouncement();
};
