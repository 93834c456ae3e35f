#pragma once
#include "engine/core/Callback.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Routine.h"

#include <string>

class Bundle;

// A move of the faction's boss, with the bundles of its animations.
class BossAbilityData {
public:
    using Loaded = Callback<const Ptr<Bundle>&>;
    static Routine LoadNormalAnimAssetBundleCR(Ptr<BossAbilityData> move, Loaded done)
    {
        NOT_BUILT();
        done(nullptr);
        co_return;
    }
    static Routine LoadFinishAnimAssetBundleCR(Ptr<BossAbilityData> move, Loaded done) { return LoadNormalAnimAssetBundleCR(std::move(move), std::move(done)); }

    std::string ID, NormalAnimation, FinisherAnimation;
    Ptr<Bundle> normalAnimBundle, finishAnimBundle;
};

class BossAbilityItem {
public:
    Ptr<BossAbilityData> Form;
};
