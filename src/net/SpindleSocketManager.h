#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/core/Ptr.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class HubClient;
enum class Reachability;

// A live connection of the faction modes. It comes back by itself after the network was lost or has changed, while the player is
// in the front end. A mode derives from it, tells the address and registers the methods that the server calls.
class SpindleSocketManager : public Component {
    COMPONENT(SpindleSocketManager, Component)
public:
    ENUM_IN_CLASS(ConnectionState, Invalid = 0, // none is wanted
        Connect,                                // begins after a moment
        Connected,
        Disconnected,   // the device has no network
        NetworkChanged, // from mobile to local, for example
        SocketError)

    virtual void Init(); // connects unless there is a connection
    void SetConnectState(ConnectionState state);
    bool IsConnectionAvailable() const;
    Routine CloseSocket();
    Routine RestartConnect();
    void ToggleConnectManually();
    // The same hub on another machine, for developers. Throws when the address is none.
    virtual std::string ChangeHost(const std::string& address, const std::string& host, int port, bool isHttps) const;

    void OnFrame() override;
    void OnAppPause(bool paused) override;
    void OnDestroyed() override;

    Event<bool> updateSpiningEvent; // whether a connection is being made
    bool isShowingSpining = false;
    Ptr<HubClient> hubConnection; // none while there is none
    ConnectionState currentState = ConnectionState::Invalid;

protected:
    virtual std::string GetAlias() const { return "socket manager"; }  // in the log
    virtual std::string GetAddress() { return {}; }                    // empty: do not connect now
    virtual int GetReconnectMillisecondsDelay() const { return 2000; } // of game time
    virtual void RegisterSocketEvent() {}
    virtual void UnRegisterSocketEvent() {}

    virtual void OnConnected();
    virtual void OnClosed(); // the hub has said goodbye; the next Init connects again
    virtual void OnReconnecting(const std::string& reason) { Note("OnReconnecting"); }
    virtual void OnReconnected() { Note("OnReconnected"); }
    virtual void OnError(const std::string& error); // a mode that goes on sets SocketError, which connects again
    virtual void OnAppFocused() {}                  // after a pause, while connected

    void DisposeHubConnection(); // what still arrives on it reaches nobody
    void ShowSpinning();
    void HideSpinning();

private:
    Routine ConnectLobbySocket();
    Routine ConnectLater();
    bool MakeHubConnection(); // false without an address
    void Note(const std::string& what) const;

    Reachability networkReachability{}; // when it connected
};
