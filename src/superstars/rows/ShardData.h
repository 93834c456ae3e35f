#pragma once
#include "engine/core/Ptr.h"
#include "superstars/Forward.h"
#include <string>

// The shards of one group as an item. They recruit its superstar, or pay for its evolution.
class ShardData {
public:
    std::string ID, PosterTexture;
    Ptr<SSGroupData> ssGroup;

    std::string Name() const; // the same for all shards
    std::string Description() const;
    static std::string FullName(const SSGroupData& group); // with its title
};
