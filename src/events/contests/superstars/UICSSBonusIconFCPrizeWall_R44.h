#pragma once
#include "engine/scene/Component.h"

class CountdownController_R44;
class Image;
class QuestData;
class Text;

// What a contest adds to a prize of a fight card, for those who fight with its superstars. A tap tells who they are.
class UICSSBonusIconFCPrizeWall_R44 : public Component {
    COMPONENT(UICSSBonusIconFCPrizeWall_R44, Component)
public:
    void Populate(const Ptr<QuestData>& match); // hidden when there is nothing
    void OnClickMoreRewardButton();
    void OnEnabled() override;

    Ref<SceneObject> mHolder, mMarkClaimed;
    Ref<Image> mCSSPointBonus;
    Ref<Text> mRewardAmountLbl;
    Ref<Text> mMoreRewardLbl;            // how many others earn something there, too
    Ref<CountdownController_R44> mTimer; // of the highest bonus
    Ref<Text> mHighestScheduleDescLbl;   // tells of it before it comes

private:
    void Refresh() { Populate(Ptr<QuestData>(m_match)); }

    Ptr<QuestData> m_match;
};
