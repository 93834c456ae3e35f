#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

class LeagueObjectiveData;
class PlayerLeagueManager;

ENUM(LeagueObjectiveState, Progress = 0, Completed, Claimed)

// Something to reach within a league.
class LeagueObjective {
public:
    static constexpr std::string_view PROGRESS_KEY = "p", STATE_KEY = "s", TOAST_SHOWED_KEY = "t";

    explicit LeagueObjective(std::string_view id);
    LeagueObjective(Ptr<LeagueObjectiveData> row, int progress, LeagueObjectiveState state);

    void UpdateData(int progress, bool isClaimed);
    void UpdateState();
    void UpdateDataFromSever(const Value& data, bool isDataChange, std::string_view id, PlayerLeagueManager& manager);
    Value SerializeDataToDict() const;
    void UpdateDataFromLocal(const Value& data);

    Ptr<LeagueObjectiveData> Form; // none for an unknown id
    int progress = 0;
    LeagueObjectiveState state = LeagueObjectiveState::Progress;
    bool isClaimed = false, completeToastShowed = false;

private:
    void ShowProgressToast(int before, PlayerLeagueManager& manager) const;
};
