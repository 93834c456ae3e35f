#pragma once
#include "app/startup/ICWaitIndicator.h"
#include "core/Singleton.h"

// Leads from the boss lobby into the battle: once its server has answered, and the player knows that it begins.
class FBLobbyConnectionController_R53 : public Singleton<FBLobbyConnectionController_R53> {
    COMPONENT(FBLobbyConnectionController_R53, Singleton<FBLobbyConnectionController_R53>)
public:
    void OnClickStartBattleR53(); // asks for a battle of the started room without its lobby

    // The lobby has begun a battle. Who doesn't look at his room is warned first, and has a few seconds.
    void Expect(bool needsWarning);
    bool IsExpecting() const { return m_stage != Stage::None; }
    void Confirm(); // the player has read the warning, or its time is over

    void OnEnabled() override;
    void OnDisabled() override;

private:
    Routine ConfirmLater();
    Routine GiveUpLater();
    Routine LoadBattle();
    void Enter();
    void Fail(std::string_view text);
    void OnConnected(const BusMessage& message);
    void OnError(const BusMessage& message);
    void OnClosed(const BusMessage& message);

    enum class Stage { None, Waiting, Loading } m_stage = Stage::None;
    bool m_isConnected = false, m_isConfirmed = false;
    RoutineHandle m_countdown, m_limit;
    std::unique_ptr<ICWaitIndicator::Hold> m_ring;
};
