#pragma once
#include "core/Singleton.h"
#include "engine/core/Value.h"

// Channels on which servers and other players publish.
class PubNubManager : public SpindleSingleton<PubNubManager> {
    COMPONENT(PubNubManager, SpindleSingleton<PubNubManager>)
public:
    void SettingLoaded(const Value& settings);
    void Subscribe(const std::string& channel, Callback<const std::string&, int64_t> onMessage, Callback<const std::string&> onConnected, double threshold, Callback<> onUnsubscribed);
    static void ForceResubscribe();
    void ChangeUUID(const std::string& id);

    bool Initialized = false;
};
