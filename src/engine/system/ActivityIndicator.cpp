#include "engine/system/ActivityIndicator.h"

#include "engine/core/Reset.h"
#include "engine/system/App.h"

#include <SDL_mouse.h>

static const OnReload reset(&ActivityIndicator::Stop);

void ActivityIndicator::Set(bool runs)
{
    s_isRunning = runs;
    if (!App::GetWindow()) return;
    static SDL_Cursor* const waiting = SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_WAIT);
    SDL_SetCursor(runs ? waiting : SDL_GetDefaultCursor());
}
