#pragma once
#include "engine/scene/Component.h"

class QuestData;
class UICSSBoostedIcon_R44;

// One icon for each contest in which the quests of a tour pay a bonus.
class UICSSBonusIconBattleHub_R44 : public Component {
    COMPONENT(UICSSBonusIconBattleHub_R44, Component)
public:
    void Populate(const List<Ptr<QuestData>>& quests, bool locked);
    void OnFocusScreen();
    bool HasIcons() const; // that are shown

    List<Ref<UICSSBoostedIcon_R44>> iconList;
};

// Puts the icons beside what they belong to.
class UICSSBonusIconHolderPrematch_R44 : public Component {
    COMPONENT(UICSSBonusIconHolderPrematch_R44, Component)
public:
    void UpdatePosition();
};
