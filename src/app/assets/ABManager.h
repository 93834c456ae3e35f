#pragma once
#include "core/Singleton.h"
#include "engine/assets/Hash128.h"
#include "engine/core/List.h"
#include "superstars/Forward.h"

// Keeps each version of a bundle at the address where it was first seen, and fetches ahead what a battle needs.
class ABManager : public Singleton<ABManager> {
    COMPONENT(ABManager, Singleton<ABManager>)
public:
    // The base address for this content: the newest one, unless it has been there before under another.
    static std::string GetABVersion(std::string_view bundleName, Hash128 hash, const std::string& latestUrl);
    static void ForgetABVersion(std::string_view bundleName);

    // Of the battle that the player starts. Answers how many loads have begun; each calls back when it has ended, however it did.
    int PreloadAssetBundles(Callback<> eachDone = &PreloadDoneCallback);
    // The same for the victory of one side alone: 0 is the player's, 1 the opponent's.
    int LoadVictoryAnimations(const List<Ptr<WrestlerItem>>& team, int side, Callback<> eachDone = &PreloadDoneCallback);
    static void PreloadDoneCallback() {} // the rows keep the bundles, so nothing is left to do
};
