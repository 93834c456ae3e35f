#pragma once
#include "engine/core/Routine.h"
#include "ui/stack/UIScreen.h"

// After an answer of the server: a question or a note may still be leaving.
Routine CloseWhenOnTop(Ref<UIScreen> screen);
