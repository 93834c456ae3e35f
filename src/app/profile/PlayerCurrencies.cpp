#include "app/profile/PlayerInfoScript.h"

#include "battle/rules/Enums.h"

int LKResourceData::GetColorTP(GemType color) const { return Color_TP_Pools.Get(NameOf(color)); }
