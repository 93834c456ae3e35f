#pragma once
#include "engine/animation/AnimationClip.h"
#include "engine/animation/Poser.h"
#include "engine/animation/SteppedAnimation.h"

// Plays clips by name, without states and transitions: for doors, idle nodes and whatever code steps by hand.
class ClipPlayer : public SteppedAnimation {
    COMPONENT(ClipPlayer, SteppedAnimation)
public:
    // A clip and how far it has come. Code may write to it.
    struct Track {
        Ptr<AnimationClip> clip;
        float normalizedTime = 0;
        float weight = 1;
        float speed = 1;
        bool enabled = false;
        bool loop = false;
    };

    // Without a name: the first clip, all of them, any of them.
    bool Play(std::string_view clip = {}); // stops the others; false when it has none of that name
    void Stop(std::string_view clip = {});
    bool IsPlaying(std::string_view clip = {}) const;
    Track* Find(std::string_view clip); // none when it has none of that name
    void Add(const Ptr<AnimationClip>& clip);
    void Sample(); // writes the pose at once

    void OnEnabled() override;

private:
    List<Track>& Tracks(); // one for each clip
    void Step(float seconds) override;

    List<Ptr<AnimationClip>> m_clips;
    bool m_playsWhenEnabled = true;
    List<Track> m_tracks;
    Poser m_poser;
};
