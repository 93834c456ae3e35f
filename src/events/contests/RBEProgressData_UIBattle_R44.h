#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

#include <optional>

class RBEUser;
class RewardEntry;

// What a bar of points has to show.
struct RBEProgressBarData_UIBattle_R44 {
    Ptr<RBEUser> rbeUser;
    int lastPoint = 0, addedPoint = 0; // before, and what has come
};

// How far a battle has brought the player in a live event: how many points each of its rewards has carried.
class RBEProgressData_UIBattle_R44 {
public:
    RBEProgressData_UIBattle_R44(Ptr<RBEUser> user, int lastPoint) : user(std::move(user)), mLastRBEPoint(lastPoint) {}
    // {"old_point": 3, "inventory": {reward: {"amount": 2, "added_point": 10}}}. A later one of the same battle adds to it.
    RBEProgressData_UIBattle_R44(Ptr<RBEUser> user, const Value& progress);
    void UpdateData(const Value& progress);
    void UpdateDataR55(std::string_view rewardID, int amount, int addedPoint);

    // The points of these rewards. Each request begins where the one before has ended; none when they brought nothing.
    std::optional<RBEProgressBarData_UIBattle_R44> GetRBEProgressBarDataForReward(const List<Ptr<RewardEntry>>& rewards);

    int PointsOf(const RewardEntry& reward) const;

    Ptr<RBEUser> user;

private:
    Map<std::string, int> m_pointAverage; // points for one of each reward
    int mLastRBEPoint = 0;
};
