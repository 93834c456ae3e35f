#pragma once
#include "core/Singleton.h"
#include "engine/core/Completion.h"
#include "engine/core/Routine.h"
#include "superstars/Forward.h"

class AudioClip;
class Camera;
class WrestlerRecruitSequenceController;

// Makes the stage on which recruited superstars enter, and takes it down after each.
//
// Whoever recruits, once the server has agreed:
//
//     WrestlerRecruitSceneLoader::Reveal(poster, /*isTriggerFromOpenGacha*/ false, Bind(this, &Screen::OnRevealed));
class WrestlerRecruitSceneLoader : public Singleton<WrestlerRecruitSceneLoader> {
    COMPONENT(WrestlerRecruitSceneLoader, Singleton<WrestlerRecruitSceneLoader>)
public:
    // Sound, the superstar's files behind the ring, then the entrance. `done` always runs: when the player has dismissed it, or
    // soon when there is nobody to show.
    static void Reveal(const Ptr<PosterData>& poster, bool isTriggerFromOpenGacha, Completion<> done);

    Ref<WrestlerRecruitSequenceController> GetController(); // made when there is none
    void DestroyController();

    Ref<Camera> UICameraFromScene;
    Ref<WrestlerRecruitSequenceController> theController;
    std::string templateName = "Prefabs/Recruit/Sequence";
    Ptr<AudioClip> RecruitStartSound;

private:
    Routine Begin(Ptr<PosterData> poster, bool isTriggerFromOpenGacha, Completion<> done);
};
