#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

class RewardEntry;
class TokenData;

// Rewards of daily missions and of the calendar.
class PosterTileDailyMissionScript : public Component {
    COMPONENT(PosterTileDailyMissionScript, Component)
public:
    void Populate(const Ptr<RewardEntry>& reward);
    void PopulateShard(const Ptr<RewardEntry>& reward);
};
class TokenTileDailyMissionScript : public Component {
    COMPONENT(TokenTileDailyMissionScript, Component)
public:
    void Populate(const Ptr<TokenData>& token, int amount);
    void ShowItemPopup(Ref<TokenTileDailyMissionScript> tile);
    Callback<Ref<TokenTileDailyMissionScript>> OnClickCallback;
};
class CurrencyTileDailyMissionScript : public Component {
    COMPONENT(CurrencyTileDailyMissionScript, Component)
public:
    void Populate(const Ptr<RewardEntry>& reward);
    void OnClickDefault(Ref<CurrencyTileDailyMissionScript> tile);
    Callback<Ref<CurrencyTileDailyMissionScript>> OnClickCallback;
};
