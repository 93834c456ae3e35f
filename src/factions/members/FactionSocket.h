#pragma once
#include "engine/scene/Instantiate.h"
#include "net/SpindleSocketManager.h"

// The address of a faction mode's hub for the logged-in player; empty for one without a faction.
std::string FactionHubAddress(const std::string& hubUrl, const std::string& privateIp);

// A faction mode has one connection: a second one removes itself.
template <class T>
class FactionSocket : public SpindleSocketManager {
public:
    static const Ref<T>& Instance() { return s_instance; }
    static bool HasInstance() { return bool(s_instance); }

    void OnCreated() override
    {
        if (s_instance) DestroySoon(GetObject());
        else s_instance = static_cast<T*>(this);
    }

private:
    static inline Ref<T> s_instance;
};
