#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <string>

class RBEUser;

// What the player has been told of his contests. The device keeps it, so that the end of a contest is told once.
class PresentedContests {
public:
    void WriteToPlayerPref(const List<Ptr<RBEUser>>& records);
    void SaveRBEProgressionToPlayerPref(const std::string& eventID); // as it is now; an empty id: of all
    void FillEmptyProgressionsToPlayerPref();                        // of those of which nothing is kept
    void LoadRBEProgressionFromPlayerPref();
    void DeleteRBEProgressionFromPlayerPref();
    Ptr<RBEUser> GetPresentedRBEUser(std::string_view eventID);
    int64_t GetProgressScore(std::string_view eventID) const;
    void EventEndToast();

private:
    List<Ptr<RBEUser>> m_records;
};
