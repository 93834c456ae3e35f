#include "events/contests/R44ShardAnim.h"

#include "engine/core/NotBuilt.h"

void R44ShardAnim::ShowClaimFreeSS(int, const Value&) { NOT_BUILT(); }
