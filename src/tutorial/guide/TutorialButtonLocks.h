#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

// A button that cannot be pressed before the lessons about it have begun: those about speed and auto-play, in a battle.
class LockButtonBeforeTutorialFinish : public Component {
    COMPONENT(LockButtonBeforeTutorialFinish, Component)
public:
    void OnEnabled() override;
    void OnDisabled() override;

    List<std::string> tutorialBlockId;

private:
    bool MustWait() const;
    void OnBlockCompleted(const std::string&);

    bool m_wasInteractable = true;
};

// A button that comes up while a lesson leaves only some alive is locked with the others.
class AutoLockInTutorial : public Component {
    COMPONENT(AutoLockInTutorial, Component)
public:
    void OnEnabled() override;
    void OnFrame() override;

    bool isLock = true;

private:
    bool m_follows = false; // the lock of the others, which does not know this one
};
