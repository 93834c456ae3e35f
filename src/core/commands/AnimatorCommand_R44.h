#pragma once
#include "core/commands/Command.h"
#include "engine/core/ClassInfo.h"

#include <string>

class Animator;

namespace Commands {

struct AnimatorCommandConfig {
    RECORD(AnimatorCommandConfig)
    float GetClipLength() const; // 0 when the animator has no such clip

    Ref<Animator> controller;
    std::string stateName, clipName;
    int layerIndex = 0;
    bool enableOnStart = false, disableOnFinish = false; // both switch the animator's object
};

// Plays a state of an animator for the length of a clip. Without an animator it completes at once.
class AnimatorCommand_R44 : public Command {
public:
    explicit AnimatorCommand_R44(AnimatorCommandConfig config) : AnimatorCommand_R44(0, std::move(config)) {}
    AnimatorCommand_R44(float seconds, AnimatorCommandConfig config);
    void SkipToEnd() override;
    void Stop() override;

private:
    void Execute() override;
    Routine WaitToFinish(Ptr<Command> keptAlive);

    AnimatorCommandConfig mConfig;
    float mClipLength = 0;
    RoutineHandle waitToFinishRoutine;
};

}
