#pragma once
#include "app/moments/WholeScreen.h"
#include "engine/core/Completion.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Animator;
class AudioClip;
class AudioSource;
class ClassTierInfoController;
class Image;
class PosterTileScript;
class Sprite;
class Text;
class WrestlerIntroController;

// The entrance of a recruited superstar: his poster is stamped and bursts, and he comes in. A tap leads to the next step.
class WrestlerRecruitSequenceController : public Component {
    COMPONENT(WrestlerRecruitSequenceController, Component)
public:
    void Populate(const Ptr<PosterData>& poster, bool isTriggerFromOpenGacha, Completion<> dismissed);
    void FinishPopulate();
    void SetMentorAnimComplete() { isMentorAnimComplete = true; } // a member of an entourage was announced
    void OnClickBlocker() { m_tapped = true; }
    void OnClickScreenToDismiss();

    void OnCreated() override;
    void OnDestroyed() override;

    bool SequenceActive = false;
    Event<> OnClickScreenToDismissEvent;

    Ref<SceneObject> PosterTileTemplate, PosterSpawnPoint, ShatterTemplate, blockCanvas;
    Ref<SceneObject> PosterLight, LightGroup; // behind the poster, then behind the superstar
    Ptr<AudioClip> StampSound, RecruitPosterZoomsound;
    Ref<WrestlerIntroController> IntroController;
    Ref<SceneObject> mentorRecruitAnimObject; // announce a member of an entourage
    Ref<Animator> mentorRecruitAnim;
    Ref<Text> txtNewEntourage;
    Ref<Image> entourageIcon;
    List<Ptr<Sprite>> entourageSprites; // trainer, coach, mentor
    Ref<ClassTierInfoController> classTierInfo;

private:
    Routine RecruitSequence();
    Routine AnnounceEntourage();
    Routine ShatterPoster();
    Routine Pause(float seconds);
    void PlayMusic();
    void ResetRecruitScene();

    Ptr<PosterData> mPoster;
    Ptr<WrestlerData> mWrestlerToRecruit;
    Ref<PosterTileScript> mPosterTile;
    Ref<AudioSource> audioSource;
    Completion<> onDismissCallback;
    WholeScreen m_screen;
    bool IsTriggerFromOpenGacha = false;
    bool isMentorAnimComplete = false;
    bool m_tapped = false;
};
