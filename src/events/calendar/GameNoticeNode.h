#pragma once
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

#include <string>

// Something that the player is still to be shown at home. It is saved with the profile until then.
class GameNoticeNode : public Shared {
public:
    // An empty one of a kind, by the name that its saved form has; none for an unknown kind.
    static Ptr<GameNoticeNode> Make(std::string_view type);

    virtual std::string_view Type() const = 0;
    virtual bool IsActive() const { return Active; }
    virtual void PopulateAndStart() = 0;
    virtual void GiveReward() = 0; // it has been shown
    virtual void Serialize(ValueMap& record) const = 0;
    virtual void Deserialize(const Value& record) = 0;
    Value SaveToDict() const;

    std::string ID;
    bool Active = false; // on screen
    float WaitSec = 0;
};
