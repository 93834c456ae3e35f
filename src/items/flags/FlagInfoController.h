#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class FlagUI;
class Image;
class Text;
class UserFlagData;

// All about one flag: its time, what it gives, and what its higher levels would give. Opened with "userFlagData" and "flagUI".
class FlagInfoController : public UIScreen {
    COMPONENT(FlagInfoController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    std::string GetFlagID() const;

    // Parts of the template
    Ref<Text> FlagNameText, timeText, timeTextEquip, nextTierText;
    Ref<Image> FlagIcon, activeEquipProgress, deactiveEquipProgress;
    Ref<SceneObject> TimerGroup, timerEquipGroup;
    Ref<SceneObject> parentCurrrentObject, bonusTilePrefab; // what it gives
    Ref<SceneObject> parentBonusObject, NextLevelPrefabs;   // its higher levels
    List<Ref<SceneObject>> NextLevelList;                   // those that stand there already

private:
    void ShowHigherLevels();
    void ShowEquipTime();
    Routine UpdateTime();
    Routine UpdateTimeEquip();

    Ptr<UserFlagData> userFlagData;
    Ptr<FlagUI> flagUI;
    RoutineHandle m_time, m_timeEquip;
};
