#pragma once
#include "app/startup/ICWaitIndicator.h"
#include "core/BusComponent.h"
#include "engine/core/List.h"
#include "superstars/Forward.h"

// The way from a preparation screen into the ring: the questions before a start, the request to the battle session, and what comes
// of it. It sits beside the screen and listens only while that is switched on.
class BattleEntry : public BusComponent {
    COMPONENT(BattleEntry, BusComponent)
public:
    // Questions that stand in the way. They answer whether there is one; then `next` runs once the player has dealt with it.
    // The second superstars may be none.
    static bool CheckForWarningMessage(const Ptr<WrestlerItem>& player1, const Ptr<WrestlerItem>& player2,
        const Ptr<WrestlerItem>& opponent1, const Ptr<WrestlerItem>& opponent2, Callback<> next);
    static bool CheckToShowCaptcha(Callback<> next);

    void StartPrepared(); // the prepared battle, if nothing speaks against it

    void OnEnabled() override;
    void OnDisabled() override;

private:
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

    std::unique_ptr<ICWaitIndicator::Hold> m_ring; // from the request until the battle's scene loads
};
