#pragma once
#include "engine/core/Callback.h"

// The SDK's mediation of advertisements.
class AdsPackage {
public:
    static void Init(bool debug, const std::string& configuration);
    static void SetOnInitializationFinished(Callback<> done);
};
