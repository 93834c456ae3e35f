#include "net/SpindleSocketManager.h"

#include "app/startup/SceneFlowManager.h"
#include "engine/core/Log.h"
#include "engine/net/HubClient.h"
#include "engine/system/Device.h"

DESCRIBE(SpindleSocketManager) { HOLDS(hubConnection) }

using State = SpindleSocketManager::ConnectionState;

void SpindleSocketManager::Init()
{
    if (hubConnection) return;
    currentState = State::Invalid;
    StartRoutine(ConnectLobbySocket());
}

void SpindleSocketManager::SetConnectState(State state)
{
    if (state == currentState) return;
    currentState = state;
    switch (state) {
    case State::Invalid: break;
    case State::Connect: StartRoutine(ConnectLater()); break;
    case State::NetworkChanged: StartRoutine(RestartConnect()); break;
    case State::Connected:
    case State::Disconnected:
    case State::SocketError: ShowSpinning(false); break;
    }
}

bool SpindleSocketManager::IsConnectionAvailable() const { return hubConnection && hubConnection->IsConnected(); }

Routine SpindleSocketManager::ConnectLobbySocket()
{
    if (!hubConnection) {
        const std::string address = GetAddress();
        if (address.empty()) {
            ShowSpinning(false);
            currentState = State::Invalid;
            co_return;
        }
        hubConnection = New<HubClient>(address);
        hubConnection->onConnected += Bind(this, &SpindleSocketManager::OnConnected);
        hubConnection->onError += Bind(this, &SpindleSocketManager::OnError);
        RegisterSocketEvent();
    }
    networkReachability = Device::Facts().reachability;
    ShowSpinning(true);
    const Ptr<HubClient> connection = hubConnection;
    std::string error;
    try {
        co_await connection->Connect();
    } catch (const HubError& failed) {
        error = failed.what();
    }
    if (!error.empty() && connection == hubConnection) OnError(error);
}

Routine SpindleSocketManager::ConnectLater()
{
    ShowSpinning(true);
    co_await Seconds(ReconnectDelay());
    if (currentState == State::Connect) co_await ConnectLobbySocket();
}

Routine SpindleSocketManager::RestartConnect()
{
    co_await CloseSocket();
    ShowSpinning(true);
    co_await Seconds(ReconnectDelay());
    if (!hubConnection) co_await ConnectLobbySocket();
}

Routine SpindleSocketManager::CloseSocket()
{
    const Ptr<HubClient> connection = hubConnection;
    DisposeHubConnection();
    ShowSpinning(false);
    currentState = State::Invalid;
    if (connection && connection->IsConnected()) co_await connection->Close();
}

void SpindleSocketManager::ToggleConnectManually()
{
    if (hubConnection) StartRoutine(CloseSocket());
    else StartRoutine(ConnectLobbySocket());
}

void SpindleSocketManager::OnError(const std::string& error)
{
    LogInfo(std::string(GetClass().Name()) + " has lost its connection: " + error);
    DisposeHubConnection();
    ShowSpinning(false);
}

// What still arrives on it reaches nobody.
void SpindleSocketManager::DisposeHubConnection()
{
    if (!hubConnection) return;
    hubConnection->onConnected.Clear();
    hubConnection->onError.Clear();
    hubConnection = nullptr;
}

void SpindleSocketManager::ShowSpinning(bool show)
{
    if (show == isShowingSpining) return;
    isShowingSpining = show;
    updateSpiningEvent(show);
}

void SpindleSocketManager::OnFrame()
{
    if (!SceneFlowManager::InFrontEnd()) return;
    const Reachability now = Device::Facts().reachability;
    if (currentState == State::Connected) {
        if (now == Reachability::None) SetConnectState(State::Disconnected);
        else if (now != networkReachability) SetConnectState(State::NetworkChanged);
    } else if (now != Reachability::None && (currentState == State::Disconnected || currentState == State::SocketError)) {
        SetConnectState(State::Connect);
    }
}

void SpindleSocketManager::OnAppPause(bool paused)
{
    if (!paused && currentState == State::Connected) OnAppFocused();
}

void SpindleSocketManager::OnDestroyed()
{
    if (IsConnectionAvailable()) hubConnection->Close();
    DisposeHubConnection();
}
