#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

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
