#pragma once
#include "engine/core/List.h"
#include "engine/core/Ref.h"
#include "factions/headquarters/FactionQoLBenefitData.h"

class FactionQoLMilestoneData;
class PersonalQoLMilestoneData;
class SceneObject;

// A way that battles against the boss go on in the course of an event: the player's own, counted in battles, whose milestones bring his
// faction stars, and the faction's, counted in stars, whose milestones bring benefits and prizes.
template <class Row, class Reward>
struct QOLMilestone {
    struct Entry {
        int milestonePoint = 0;
        Reward milestoneReward{};
    };
    int GetReached() const // the last one; -1: none
    {
        int reached = -1;
        while (reached + 1 < milestoneData.Count() && milestoneData[size_t(reached + 1)].milestonePoint <= currentPoint) ++reached;
        return reached;
    }

    Ptr<Row> form;
    int currentPoint = 0, maxProgressPoint = 0; // not more than the last milestone asks for
    List<Entry> milestoneData;
};
using PersonalQOLMilestone = QOLMilestone<PersonalQoLMilestoneData, int>;     // stars
using GroupQOLMilestone = QOLMilestone<FactionQoLMilestoneData, std::string>; // "benefit;item:amount"

// The milestones of the faction boss, and the benefits that they have brought.
class FBQOLManager_R55 {
public:
    static FBQOLManager_R55& Instance()
    {
        static FBQOLManager_R55 instance;
        return instance;
    }

    // ---- Benefits
    using Benefits = List<Ptr<FactionQoLBenefitData>>;
    Benefits GetDataBoostQOlByType(FactionBenefitBoost type) const;                     // those that are active
    float GetSumOf(FactionBenefitBoost type) const;                                     // a fraction
    static void ShowToolTipQoL(const Ref<SceneObject>& icon, const Benefits& benefits); // what those of one kind give together
    void PopulateQOLBoost(const List<std::string>& ids);
    void ClearQOLBoost() { BoostQOL.clear(); }

    // ---- Milestones. None without an event that has any.
    std::optional<PersonalQOLMilestone> GetPersonalMilestone() const;
    std::optional<GroupQOLMilestone> GetFactionMilestone() const;
    void AskOnce(); // how far they are; later news comes by itself

    int CurrentPersonalPoint = 0; // battles fought in this event
    int CurrentFactionPoint = 0;  // stars of the faction
    std::string FactionQoLMilestoneId;
    int deltaFactionStar = 0; // that the player's last milestone has brought; for reports

private:
    Benefits BoostQOL;
    std::string m_askedFor; // an event and a faction
};
