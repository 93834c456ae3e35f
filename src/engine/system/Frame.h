#pragma once

// What happens in a frame, in this order. Each system adds its work to its own step with OnStep.
enum class FrameStep {
    Clocks,
    System,      // pause, resume, focus, links, low memory, quit, answers of the native layer
    Arrivals,    // from the network and from other threads: request results, socket events, posted calls
    FirstFrames, // first-frame hooks that are due
    Physics,     // physics hooks; runs once per 0.02 s of game time, so not at all in some frames
    Input,       // the event system runs its input module once
    Frames,      // frame hooks
    DelayedCalls,
    Tweens,          // those started by code
    Routines,        // routines and tasks whose wait is over
    DelayedMessages, // of the message bus
    Animators,       // states advance, clip events run, bones are written
    AfterAnimation,  // first-frame hooks that have become due, then after-animation hooks
    Destruction,     // of everything marked
    Layout,
    Drawing,
    EndOfFrame,      // routines that wait for it; all sizes are final
    LateDestruction, // of what has been marked since
    SceneChange,     // if one was asked for
    Saving,          // of preferences
    Count
};

// Runs `work` in this step of every frame. It always answers true, so that it can initialise a static variable:
//     static const bool hooked = OnStep(FrameStep::Tweens, AdvanceTweens);
bool OnStep(FrameStep step, void (*work)());

void RunFrame();
