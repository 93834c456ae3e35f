#pragma once
#include "engine/core/Value.h"
#include "net/HubEvent.h"

namespace ICMultiplayerEvent {

// ---- Social boxes, with what the server said
inline HubEvent<const Value&> onSBGGetBoxDetailsSuccess, onSBGGetBoxUpdateSuccess, onSBGPullBoxSuccess;
inline HubEvent<int> onSBGLevelUpBonusesClaimed; // up to this level; below 0 the server's refusal

} // namespace ICMultiplayerEvent

// What the next details of a box are for. Whoever asks for them sets its flag, and the answer clears it.
struct SBGDetailsPurpose {
    static inline bool _afterPullFailed = false;                    // to tell how many prizes are left
    static inline bool _gettingBoostSummaryInPullAnimation = false; // to show all boosts after a pull
    static inline bool _gotEmptyBoost = false;                      // the answer to that: there are none
};
