#pragma once
#include "core/Singleton.h"
#include "engine/core/Callback.h"
#include "superstars/Forward.h"

class AudioClip;
class Camera;
class WrestlerRecruitSequenceController;

// Makes the stage on which recruited superstars enter, and takes it down after each.
//
// Whoever recruits, once the server has agreed:
//
//     WrestlerRecruitSceneLoader::Reveal(poster, fromGacha, done);   // locks the input until the player may tap
class WrestlerRecruitSceneLoader : public Singleton<WrestlerRecruitSceneLoader> {
    COMPONENT(WrestlerRecruitSceneLoader, Singleton<WrestlerRecruitSceneLoader>)
public:
    // Sound, lock, the superstar's files behind the ring, then the sequence. `done` runs when the player has dismissed it, or
    // at once when there is nobody to show.
    static void Reveal(const Ptr<PosterData>& poster, bool isTriggerFromOpenGacha, Callback<> done);

    Ref<WrestlerRecruitSequenceController> GetController();
    void DestroyController();

    Ref<Camera> UICameraFromScene;
    Ref<WrestlerRecruitSequenceController> theController;
    std::string templateName = "Prefabs/FrontEnd_RecruitSequence";
    Ptr<AudioClip> RecruitStartSound;
};
