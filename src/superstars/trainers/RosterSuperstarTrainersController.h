#pragma once
#include "engine/core/Map.h"
#include "superstars/Enums.h"
#include "superstars/Forward.h"
#include "ui/stack/UITabScreen.h"

#include <array>

class RosterSuperstarTrainerTileController;
class Text;

// The entourage of a superstar: the places for trainers, coaches and the mentor, and what those who stand there do for its gems
// and moves. Who has been picked but not set yet is counted in already.
class RosterSuperstarTrainersController : public UITabScreen {
    COMPONENT(RosterSuperstarTrainersController, UITabScreen)
public:
    static constexpr char INFO_WRESTLER[] = "wrestler";

    // The texts of the six gems' figures.
    struct GemStats {
        RECORD(GemStats)
        Ref<Text> attack, power, agility, technique, resilience, cheat;

        std::array<Ref<Text>, int(WrestlerStat::Count)> ToArray() const; // by WrestlerStat; the others are none
        Ref<SceneObject> GetStatObject(GemType color) const;
    };

    void Populate(Ptr<ScreenInfo> info) override;
    void OnIntroFinished() override;

    const Ptr<WrestlerItem>& Wrestler() const { return wrestler; }
    List<Ptr<WrestlerItem>> GetSetTrainers() const;
    List<Ptr<WrestlerItem>> GetSelectedTrainers() const;
    bool AnyTrainerUnset() const; // somebody has been picked and waits to be set
    void ForcePassTrainerTileUnSetCheck(bool pass) { mPassTrainerTileUnsetCheck = pass; }
    void OnTrainerSelect(RosterSuperstarTrainerTileController& changed);
    void OnTrainerSet();
    void UpdateMentorTitle();
    void OnHideTrainersInfo();

    // For tutorials; none outside the places.
    Ref<SceneObject> GetTrainerSlotObject(int index) const;
    Ref<SceneObject> GetTrainerSetObject(int index) const;
    List<Ref<SceneObject>> GetBuffedObject() const; // the figures that the picked ones raise

    List<std::string> listMoveShowedAnim; // moves whose change has been shown
    bool mPassTrainerTileUnsetCheck = false;

private:
    Ptr<WrestlerItem> wrestler;
};
