#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

class TokenData;

// A token among the rewards of daily missions and of the calendar.
class TokenTileDailyMissionScript : public Component {
    COMPONENT(TokenTileDailyMissionScript, Component)
public:
    void Populate(const Ptr<TokenData>& token, int amount);
    void ShowItemPopup(Ref<TokenTileDailyMissionScript> tile);
    Callback<Ref<TokenTileDailyMissionScript>> OnClickCallback;
};
