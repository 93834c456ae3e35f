#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

enum class Key;

// What has just come can't be answered before it could be read. Who has opened it by a press is only kept from a second tap in the same
// place, or of the same key, which was meant for what lay there before, and from all buttons tagged "Costs": a hasty finger may already be
// on its way there. What comes by itself may meet a finger anywhere: for a moment nobody hears touches, keys or the back key. Popups of the
// stack and panels made of Kit/Modal begin it when they are shown; who asks something else in the same place calls Begin.
class ReadingPause : public Component {
    COMPONENT(ReadingPause, Component)
public:
    static void Begin();
    static void BeginForAll();   // for what asks for a price in words
    static void BeginAtFinger(); // for what comes with a page and asks nothing
    static void BeginPage();     // whose ways on are pressed as fast as one likes: only what costs something waits
    static bool IsOn();
    static bool IsForAll();
    static bool HearsPress(Vector2 place, bool costs); // while not all are deaf
    static bool HearsKey(Key key, bool costs = false);

    // What comes before the screens rest again and input is open has been asked for by this finger, or by this key, unless he has had to
    // wait for long.
    static void Follow(Vector2 finger);
    static void Follow(Key key);

    void OnEnabled() override { Begin(); }
};
