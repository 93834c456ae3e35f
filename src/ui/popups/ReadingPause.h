#pragma once
#include "engine/scene/Component.h"

// What has just come can't be answered before it could be read: the second tap of two quick ones was meant for what lay there before.
// For a moment nobody hears touches, keys or the back key. Popups of the stack and panels made of Kit/Modal begin it when they are shown;
// who asks something else in the same place calls Begin.
class ReadingPause : public Component {
    COMPONENT(ReadingPause, Component)
public:
    static void Begin();
    static bool IsOn();

    void OnEnabled() override { Begin(); }
};
