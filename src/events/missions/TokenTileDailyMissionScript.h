#pragma once
#include "engine/core/Callback.h"
#include "events/missions/MissionRewardTile.h"

class TokenData;

class TokenTileDailyMissionScript : public MissionRewardTile {
    COMPONENT(TokenTileDailyMissionScript, MissionRewardTile)
public:
    void Populate(const Ptr<TokenData>& token, int count);
    void OnClickTokenTile();
    void ShowItemPopup(Ref<TokenTileDailyMissionScript> tile);

    Ptr<TokenData> Token;
    Callback<Ref<TokenTileDailyMissionScript>> OnClickCallback;
};
