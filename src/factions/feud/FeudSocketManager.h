#pragma once
#include "factions/members/FactionSocket.h"

class Value;

// The live connection of the feud, for as long as one runs. The server only announces; the game then asks for what is new.
class FeudSocketManager : public FactionSocket<FeudSocketManager> {
    COMPONENT(FeudSocketManager, FactionSocket<FeudSocketManager>)
public:
    void Init() override;
    void OnFeudStart() { Init(); }
    void OnFeudOver(); // one last look, then the connection closes
    void OnLeaveFaction() { doneFirstCallRefreshData = false; }
    void RefreshData(); // not after the first connection: its data is fresh

    void OnEnabled() override;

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
    static void FeudUpdateTeam();
    void OnNoFeudMatchFound(const Value& match);
    void OnFeudMatchFound(const Value& match);
    void OnClaimOpponent(const std::string& text);
    void OnReleaseOpponent(const std::string& text);
    void OnUpdateLeaderboard();
    void OnTeamUpdate() { FeudUpdateTeam(); }
    void OnEndBrawl(const std::string& text);
    void OnTeamJoinMatchmaker(const std::string& text);

    bool doneFirstCallRefreshData = false;
};
