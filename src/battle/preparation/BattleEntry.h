#pragma once
#include "app/startup/ICWaitIndicator.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "core/BusComponent.h"
#include "engine/core/Event.h"
#include "superstars/Forward.h"

// The way from a preparation screen into the ring: the questions before a start, the request to the battle session, and what comes
// of it. It sits beside the screen and listens only while that is switched on.
class BattleEntry : public BusComponent {
    COMPONENT(BattleEntry, BusComponent)
public:
    void StartPrepared();                                       // the prepared battle, if nothing speaks against it
    void Connect(BattleConnectionManager_R50::BattleType type); // at once; the ring follows when the session is there
    Event<> onFailed;                                           // no battle came of it, and the player has been told

    void OnEnabled() override;
    void OnDisabled() override;

private:
    Callback<> IfStillHere(void (BattleEntry::*next)()); // the player may have left before he answers a question
    void AskToHeal(const List<Ptr<WrestlerItem>>& team, int packs);
    void HealAndStart();
    void PassMentors();
    void PassCaptcha();
    void HandOver();
    void OnConnected(const BusMessage& message);
    Routine EnterRing();
    void OnReceiveBattleData(const BusMessage& message);
    void OnError(const BusMessage& message);
    void OnClosed(const BusMessage&) { Fail(); }
    void OnDisconnected(const BusMessage&) { m_ring.reset(); }
    void Fail();
    void Refuse(int code);

    std::unique_ptr<ICWaitIndicator::Hold> m_ring; // from the request until the battle's scene loads
};
