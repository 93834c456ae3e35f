#pragma once
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class ShardConversionPopupController;

// Chooses the shards of others that are turned into those of one superstar.
class ShardConvertTabController : public Component {
    COMPONENT(ShardConvertTabController, Component)
public:
    void Populate(const Ptr<WrestlerItem>& target, const Ref<ShardConversionPopupController>& popup);

    double CurrentConversionShardAmount() const { return m_converted; } // in shards of the target
    int shardRequire = 1;                                               // for its next evolution

private:
    double m_converted = 0;
};
