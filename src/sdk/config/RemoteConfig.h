#pragma once
#include "engine/core/Event.h"
#include "engine/core/Value.h"

// What the makers may tune without a new version. One document is fetched at the start, at most once an hour; each package reads its
// own section of it and keeps what it found for starts without a network.
class IRemoteConfigProcessor {
public:
    virtual ~IRemoteConfigProcessor() = default;
    virtual void LoadCachedValues() = 0;
    virtual void StoreValues() = 0;
    virtual void ProcessRemoteConfig(const Value& document) = 0; // sections that it lacks change nothing
};

class RemoteConfigProcessors {
public:
    static void AddRemoteConfigProcessor(Ptr<IRemoteConfigProcessor> processor);
    static List<Ptr<IRemoteConfigProcessor>> GetAll();
    static void Forget();
};

// A value of that document, kept as a preference.
//
//     static Tunable s_interval{"QV.Heartbeat.Interval", "heartbeat", "interval", 15.f, {1, 60}};
struct Tunable {
    const char *preference, *section, *key; // the key is empty for what the device itself decides
    double otherwise;                       // also for a value outside the range
    struct Range {
        double least, most;
    } range;
    enum class Kind { Float, Int, Flag } kind = Kind::Float;
    double value = otherwise;

    void Load();
    void Store() const;
    void Read(const Value& document);
};

struct RemoteConfigProvider {
    Event<> OnRemoteConfigLoaded; // once in each run, with fetched, kept or built-in values
};
