#include "net/SpindleSocketManager.h"

#include "app/startup/SceneFlowManager.h"
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Uri.h"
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
    case State::SocketError: HideSpinning(); break;
    }
}

bool SpindleSocketManager::IsConnectionAvailable() const { return hubConnection && hubConnection->IsConnected(); }

bool SpindleSocketManager::MakeHubConnection()
{
    const std::string address = GetAddress();
    if (address.empty()) return false;
    hubConnection = New<HubClient>(address);
    hubConnection->onConnected += Bind(this, &SpindleSocketManager::OnConnected);
    hubConnection->onClosed += Bind(this, &SpindleSocketManager::OnClosed);
    hubConnection->onError += Bind(this, &SpindleSocketManager::OnError);
    hubConnection->onReconnecting += Bind(this, &SpindleSocketManager::OnReconnecting);
    hubConnection->onReconnected += Bind(this, &SpindleSocketManager::OnReconnected);
    RegisterSocketEvent();
    return true;
}

Routine SpindleSocketManager::ConnectLobbySocket()
{
    Note("ConnectSocket");
    if (!hubConnection && !MakeHubConnection()) {
        HideSpinning();
        currentState = State::Invalid;
        co_return;
    }
    networkReachability = Device::Facts().reachability;
    if (hubConnection->IsConnected()) co_return OnConnected(); // it has outlasted a short gap in the network
    if (hubConnection->GetState() == HubClient::State::Connecting) co_return;

    ShowSpinning();
    const Ptr<HubClient> connection = hubConnection;
    try {
        co_await connection->Connect();
    } catch (const HubError& failed) {
        if (connection == hubConnection) OnError(std::string("ConnectSocket Exception: ") + failed.what());
    }
}

Routine SpindleSocketManager::ConnectLater()
{
    ShowSpinning();
    co_await Seconds(GetReconnectMillisecondsDelay() / 1000.0);
    if (currentState == State::Connect) co_await ConnectLobbySocket();
}

Routine SpindleSocketManager::RestartConnect()
{
    Note("RestartConnect");
    co_await CloseSocket();
    ShowSpinning();
    co_await Seconds(GetReconnectMillisecondsDelay() / 1000.0);
    if (!hubConnection) co_await ConnectLobbySocket();
}

Routine SpindleSocketManager::CloseSocket()
{
    const Ptr<HubClient> connection = hubConnection;
    DisposeHubConnection();
    HideSpinning();
    currentState = State::Invalid;
    Note("CloseSocket");
    if (connection) co_await connection->Close();
}

void SpindleSocketManager::ToggleConnectManually()
{
    if (hubConnection) StartRoutine(CloseSocket());
    else StartRoutine(ConnectLobbySocket());
}

std::string SpindleSocketManager::ChangeHost(const std::string& address, const std::string& host, int port, bool isHttps) const
{
    const std::optional<Uri> uri = Uri::Parse(address);
    if (!uri || uri->host.empty()) throw FormatError("the hub's address is not valid");
    const size_t rest = std::min(address.find_first_of("/?#", address.find("://") + 3), address.size()); // keeps its escapes
    const std::string moved = uri->scheme + "://" + host + ":" + std::to_string(port) + address.substr(rest);
    return isHttps ? moved : ReplaceAll(moved, "https", "http");
}

void SpindleSocketManager::OnConnected()
{
    Note("OnConnected");
    SetConnectState(State::Connected);
}

void SpindleSocketManager::OnClosed()
{
    Note("OnClosed");
    DisposeHubConnection();
    SetConnectState(State::Invalid);
}

void SpindleSocketManager::OnError(const std::string& error)
{
    Note("OnError: " + error);
    DisposeHubConnection();
    HideSpinning();
}

void SpindleSocketManager::DisposeHubConnection()
{
    if (!hubConnection) return;
    hubConnection->onConnected.Clear();
    hubConnection->onClosed.Clear();
    hubConnection->onError.Clear();
    hubConnection->onReconnecting.Clear();
    hubConnection->onReconnected.Clear();
    UnRegisterSocketEvent();
    hubConnection = nullptr;
}

void SpindleSocketManager::ShowSpinning()
{
    if (!std::exchange(isShowingSpining, true)) updateSpiningEvent(true);
}

void SpindleSocketManager::HideSpinning()
{
    if (std::exchange(isShowingSpining, false)) updateSpiningEvent(false);
}

void SpindleSocketManager::Note(const std::string& what) const { LogInfo(GetAlias() + " ___ " + what); }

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
    const Ptr<HubClient> connection = hubConnection;
    DisposeHubConnection();
    if (connection) connection->Close();
}
