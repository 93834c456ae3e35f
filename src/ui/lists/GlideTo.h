#pragma once
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"

class ScrollView;

// Brings a row of pages gently from one place to another (0 to 1), while nobody can drag it.
Routine GlideTo(Ref<ScrollView> view, float from, float to, float seconds);
// The page to which a swipe leads: however short it was, the next one in its direction.
int PageAfterSwipe(const ScrollView& view, int pageBefore, int pages);
