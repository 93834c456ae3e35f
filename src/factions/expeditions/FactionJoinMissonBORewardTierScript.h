#pragma once
#include "engine/scene/Component.h"

class FactionBonusObjectivePoolData;
class FactionMissionResponseData;
class Image;
class Text;

// What a mission pays for one of its bonus objectives: to the superstars who are on it, or to whoever comes along.
class FactionJoinMissonBORewardTierScript : public Component {
    COMPONENT(FactionJoinMissonBORewardTierScript, Component)
public:
    void Init(const Ptr<FactionBonusObjectivePoolData>& row, const Ptr<FactionMissionResponseData>& mission);
    void ShowFactionBonusObjectiveInfo(); // all steps

private:
    Ref<Text> rewardTitle, rewardvalue;
    Ref<Image> currentRewardIcon;
    Ptr<FactionBonusObjectivePoolData> data;
    Ptr<FactionMissionResponseData> missionRespondData;
};
