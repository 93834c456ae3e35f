#pragma once
#include "app/startup/ICWaitIndicator.h"
#include "core/BusComponent.h"

struct FBRoomData_R53;

// A fight against the boss with two companions of the server's: the row of the Fight tab, for as long as players have no rooms to
// gather in. What happens after "Fight" is the way of every boss battle.
class BossPractice : public BusComponent {
    COMPONENT(BossPractice, BusComponent)
public:
    void OnClick();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    static Ptr<FBRoomData_R53> MakeRoom();
    void OnConnected(const BusMessage& message);
    void OnFailed(const BusMessage& message);

    std::unique_ptr<ICWaitIndicator::Hold> m_ring; // from the request until the battle's scene loads
};
