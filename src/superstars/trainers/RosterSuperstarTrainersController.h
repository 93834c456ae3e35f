#pragma once
#include "engine/core/Routine.h"
#include "superstars/Forward.h"
#include "superstars/trainers/GemStats.h"
#include "ui/stack/UITabScreen.h"

class Button;
class EntouragePreview;
class RosterSuperstarHubController;
class RosterSuperstarMentorTileController;
class RosterSuperstarTrainerTileController;

// The entourage of a superstar: the places for trainers, coaches and the mentor, and what those who stand there do for it.
// Who has been picked but not set yet is counted in already.
class RosterSuperstarTrainersController : public UITabScreen {
    COMPONENT(RosterSuperstarTrainersController, UITabScreen)
public:
    static constexpr char INFO_WRESTLER[] = "wrestler";
    using GemStats = ::GemStats;

    void Populate(Ptr<ScreenInfo> info) override;
    void OnIntroFinished() override;

    const Ptr<WrestlerItem>& Wrestler() const { return wrestler; }
    List<Ptr<WrestlerItem>> GetSetTrainers() const;
    List<Ptr<WrestlerItem>> GetSelectedTrainers() const;
    bool AnyTrainerUnset() const; // somebody has been picked and waits to be set
    void ForcePassTrainerTileUnSetCheck(bool pass) { mPassTrainerTileUnsetCheck = pass; }
    void ShowEntourage(); // again when somebody has left it by himself
    void OnTrainerSelect(RosterSuperstarTrainerTileController& changed);
    void OnTrainerSet();
    void UpdateMentorTitle();
    void OnClickShareBuilds();
    void OnClickTrainersInfo();
    void OnHideTrainersInfo();
    void OnclickCollection();

    // For tutorials; none outside the places.
    Ref<SceneObject> GetTrainerSlotObject(int index) const;
    Ref<SceneObject> GetTrainerSetObject(int index) const;
    List<Ref<SceneObject>> GetBuffedObject() const; // the figures that the picked ones raise

    List<std::string> listMoveShowedAnim; // moves whose change has been shown
    bool mPassTrainerTileUnsetCheck = false;

    // Parts of the template
    Ref<EntouragePreview> preview;
    Ref<SceneObject> trainerTileGroup, mentorTileGroup, mentorTilePrefab;
    Ref<Button> btnShare;

private:
    static Ref<RosterSuperstarHubController> Hub();
    void MakeTiles();
    void UpdateShareButton();
    Routine AllowSharingAgain();

    Ptr<WrestlerItem> wrestler;
    List<Ref<RosterSuperstarTrainerTileController>> trainerTiles;
    Ref<RosterSuperstarMentorTileController> mentorTitleController;
    RoutineHandle refreshShareCo;
};
