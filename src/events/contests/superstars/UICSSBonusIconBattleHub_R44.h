#pragma once
#include "engine/core/Math.h"
#include "events/contests/superstars/UICSSBoostedIcon_R44.h"

class QuestData;

// One icon for each contest in which a tour pays a bonus: a tour of quests, or any other.
class UICSSBonusIconBattleHub_R44 : public Component {
    COMPONENT(UICSSBonusIconBattleHub_R44, Component)
public:
    void Populate(const List<Ptr<QuestData>>& quests, bool locked);
    void Populate(const List<ICSSTour_R44*>& tours, bool locked);
    void OnFocusScreen() {}
    static bool ValidateTourToDisplayInBattleHub(ICSSTour_R44& tour); // it pays just now

    int mMax = 5;
    float mIconSize = 50;

private:
    ContestIcons m_icons;
};

// Puts the icons beside what they belong to, and elsewhere while that is shown.
class UICSSBonusIconHolderPrematch_R44 : public Component {
    COMPONENT(UICSSBonusIconHolderPrematch_R44, Component)
public:
    void UpdatePosition();

    float iconSize = 50;
    Ref<SceneObject> highlight; // behind the icon of who earns more
    Ref<SceneObject> mTarget;
    Vector2 mOriginPos, mPosWhenTargetActive;
};
