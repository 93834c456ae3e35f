#pragma once
#include "engine/scene/Component.h"
#include "engine/core/Callback.h"
#include "engine/core/Ptr.h"

class FightCard;

// A fight card on the Fight tab.
class FightCardSelectTile : public Component {
    COMPONENT(FightCardSelectTile, Component)
public:
    void Populate(const Ptr<FightCard>& card);
    void OnClick();

    Callback<const Ref<FightCardSelectTile>&> endCallback; // its time is over
    Ptr<FightCard> currentFightCard;
};
