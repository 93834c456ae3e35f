#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class EventsTimer;
class FBScoutRequirementScript_R53;
class Image;
class BossMilestoneTile;
class ScoutMissionInfo;
class Slider;
class Sprite;
class Text;

ENUM(ScoutMission_ScreenType, SCOUT_MISSION = 0, ROSTER, VIEW_PARTICIPANT)

// One day of scouting: who of the player's superstars goes, how far the talent of all scouts gets, and what that brings. It serves the
// boss's page, the roster while the player chooses, and the list of all who take part.
class FBScoutMissionProgressbarScript_R53 : public Component {
    COMPONENT(FBScoutMissionProgressbarScript_R53, Component)
public:
    struct Progress {
        int reached = -1; // milestone; -1: none
        float value = 0;  // of the whole way; each milestone has an equal part of it
    };
    static Progress CalculateProgressBarValue(const ScoutMissionInfo& mission, int talent);
    static std::string GetScoutBoostValue(const ScoutMissionInfo& mission); // "+12%"

    void Populate(const Ptr<ScoutMissionInfo>& mission, ScoutMission_ScreenType screen);
    void EquipSuperstar(const Ptr<WrestlerItem>& superstar); // only shows him
    void RemoveSuperstar();
    void UpdateProgressBar(int talent);
    void SetSuperStar(const Ptr<WrestlerItem>& superstar); // and sends him
    void Focus();                                          // the player is back on the boss's page

    void OnClickSelectSSButton();
    void OnClickReplaceButton();
    void OnClickManageButton();
    void OnClickScoutBoostImage();
    void OnClickScoutMissionInfoButton();

    void OnEnabled() override;
    void OnAppFocus(bool focused) override;

    bool shouldShowEquipVFX = false; // the player has just chosen, and comes back to see it

private:
    void OnMissionProgressUpdate(int talent);
    void ShowSpecialState();
    void ShowSlot();
    void ShowPortrait();
    void ShowMilestones();
    void ColorMilestones(int reached) const;
    void Fill(int talent, float seconds);
    void UpdateTimer();
    void SelectWrestler();
    Routine ShowPlacement(float after);

    Ptr<ScoutMissionInfo> scoutMissionInfo;
    ScoutMission_ScreenType screenType = ScoutMission_ScreenType::SCOUT_MISSION;
    Ptr<WrestlerItem> equippedWrestler; // as shown

    // ---- The slot
    Ptr<Sprite> noSSEquipedImage, noSSEquipedImageWithoutPlus;
    Ref<Image> SSRequiredImage;
    Ref<SceneObject> lockedImage, SSButtonSection, slottedWrestlerInfoObject, equipSSVFX, noEquipedSSVFX;
    Ref<Text> slottedWrestlerTalentText;
    Ref<FBScoutRequirementScript_R53> requirement;
    Ref<SceneObject> description; // stands where the requirement would

    // ---- The way
    Ref<SceneObject> milestones;
    Ref<BossMilestoneTile> milestonePrefab;
    Ref<Slider> progressBarSlider;
    Ref<Text> talentText; // gathered so far

    // ---- The rest
    Ref<SceneObject> normalStateUI, specialStateUI, boostSection, scoutMissionInfoBtn;
    Ref<Image> scoutBoostImage;
    Ref<Text> boostDescriptionText, scoutMissionSpecialStateText;
    Ref<EventsTimer> scoutMissionTimer, scoutMissionTemporaryLockedTimer;

    List<Ref<BossMilestoneTile>> m_milestones;
    RoutineHandle m_placement;
};
