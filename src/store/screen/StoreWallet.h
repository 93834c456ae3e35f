#pragma once
#include "engine/scene/Component.h"

class Text;

// What the player can spend, up to date, on pages where he spends it.
class StoreWallet : public Component {
    COMPONENT(StoreWallet, Component)
public:
    void OnEnabled() override { m_coins = m_cash = -1; }
    void OnFrame() override;

    Ref<Text> coins, cash;

private:
    int64_t m_coins = -1, m_cash = -1; // as shown
};
