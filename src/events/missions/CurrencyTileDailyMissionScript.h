#pragma once
#include "engine/core/Callback.h"
#include "events/missions/MissionRewardTile.h"

class Button;
class CanvasGroup;
class CurrencyData;
class RewardEntry;

class CurrencyTileDailyMissionScript : public MissionRewardTile {
    COMPONENT(CurrencyTileDailyMissionScript, MissionRewardTile)
public:
    void Populate(const Ptr<RewardEntry>& reward);
    void Populate(const Ptr<CurrencyData>& currency, int count);
    void ButtonActive(bool active);
    void OnClick();
    void OnClickDefault(Ref<CurrencyTileDailyMissionScript> tile);

    Ptr<RewardEntry> CurrencyReward;
    Ref<Button> mButton;
    Ref<CanvasGroup> mCanvas;
    Callback<Ref<CurrencyTileDailyMissionScript>> OnClickCallback;
};
