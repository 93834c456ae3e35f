#pragma once
#include "data/DataManager.h"
#include "engine/core/NotBuilt.h"
#include "superstars/Enums.h"
#include "superstars/Forward.h"

class Any;
class Bundle;
class Routine;
struct SSGroupFlatBufferDataRaw;

// One superstar as players know it: what its rows of all star counts and tiers share.
class SSGroupData : public FlatRow<SSGroupFlatBufferDataRaw> {
public:
    using Style = SuperstarStyleType;
    enum class PortraitState { Grey, Unknown, Excluded }; // how the roster shows it to those who don't own it

    std::string Name() const;
    std::string Title() const;
    std::string_view WrestlerGroup() const;
    int BodyGroup() const; // 0 small, 1 medium, 2 large
    float SizeScale() const;
    std::string_view Bio() const;
    std::string_view IntroP1Trigger() const;
    std::string_view IntroP2Trigger() const { return IntroP1Trigger(); }
    std::string_view SuperstarStyle() const; // a member of Style by name
    bool CanBeTrainer() const;
    GenderType Gender() const;
    std::string_view DefaultSkinVisualID() const;
    std::string_view SkinBoostGroupID() const;
    std::string_view ShardID() const;
    int ShardTargetRarity() const; // the rung that shards recruit or fuse to

    // The visual of that id, else the group's own, else none. An empty id is the group's own.
    Ptr<SkinVisualData> GetSkinVisualData(std::string_view visualID) const;
    Ptr<SkinVisualData> DefaultSkinData() const;

    // The places in a superstar's entourage; they follow from the gender.
    struct Entourage {
        std::string ID;
        int TrainerSlotRarity = 0;
        WrestlerTier TrainerSlotTier = WrestlerTier::Bronze;
        EntourageKind EntourageType = EntourageKind::Trainer;
    };
    const List<Entourage>& Entourages() const;
    int TrainerSlotsMax() const;
    int GetTrainerSlotIndex(EntourageKind kind, int otherwise) const;

private:
    mutable List<Entourage> m_entourages;
};

class SSGroupDataManager : public DataManager<SSGroupData> {
    BINARY_TABLE_MANAGER(SSGroupDataManager)
};
