#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/core/Value.h"

// The message hub: replies and pushed messages go to the handlers of their types.
class ICMultiplayer : public Singleton<ICMultiplayer> {
    COMPONENT(ICMultiplayer, Singleton<ICMultiplayer>)
public:
    static bool IsBlocked(); // the interface waits for a message
    static void Reset();
    // Applies the user data once tables and profile are loaded; then SpindleSessionManager::IsUserDataProcessDone is set.
    void CallProcessGetUserDataWaitForBlueprint(ValueList values);
    void ParseAdsLimit(const Value& limits);

    static inline bool allowMessageProcessing = true;
    static inline std::string sessionToken;
    static inline int64_t sessionTokenTime = 0;
    static inline Event<const Value&> onGetSCSData;
};
