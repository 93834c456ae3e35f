#pragma once
#include "events/league/RewardRotation.h"
#include "ui/lists/ScrollerController.h"

class Image;
class LeagueTabController_r42;
class PlayerLeagueData;
class Sprite;
class Text;

// A league on the way through all of them.
class LeagueTileData_r42 : public ScrollerDataBase {
public:
    void UpdatedCompletedObjCount(int count)
    {
        lastCompletedObjectiveCount = completedObjectiveCount;
        completedObjectiveCount = count;
    }
    bool IsChangedCount() const { return completedObjectiveCount != lastCompletedObjectiveCount; }

    Ptr<PlayerLeagueData> leagueData;
    int completedObjectiveCount = 0, lastCompletedObjectiveCount = 0, totalObjectiveCount = 0;
    int currentLeagueLevel = 0; // of the player
};

class LeagueTileUI_r42 : public RewardRotation {
    COMPONENT(LeagueTileUI_r42, RewardRotation)
public:
    void Populate(const Ptr<LeagueTileData_r42>& row, const Ref<LeagueTabController_r42>& page);
    void OnUpdateSelectState(int selectedLevel);
    void OnSelectLeagueTile(); // explains the one in the middle, and brings others there

    Ptr<LeagueTileData_r42> leagueTileData;

private:
    void UpdateProgressText();

    Ref<LeagueTabController_r42> leagueTab;
    bool isCentered = false;

    // ---- Template
    Ref<Text> leagueNameText, levelText, progressText, completeText;
    Ref<SceneObject> centerGroup, glowCentered, completedTick, vfxSpark;
    Ref<Transform> contentGroup;
    Ref<Image> leagueIcon;
    List<Ptr<Sprite>> leagueIconSprite; // of low and of high leagues
};
