#include "battle/results/PostMatchController_r16.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(PostMatchController_r16) {}

void PostMatchController_r16::CacheRBEProgressData(const Value&) { NOT_BUILT(); }
void PostMatchController_r16::CacheMentorReward(const Value&) { NOT_BUILT(); }
void PostMatchController_r16::MatchResultReceivedR46() { NOT_BUILT(); }
void ParseCSSReward_R44(const Value&, PostMatchController_r16&) { NOT_BUILT(); }
