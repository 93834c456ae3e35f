#include "ui/UISpawnVFXOnClick.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(UISpawnVFXOnClick) { OPERATIONS(OnClick) }

void UISpawnVFXOnClick::Trigger() { NOT_BUILT(); }
