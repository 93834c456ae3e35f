#pragma once
#include "data/DataManager.h"
#include "engine/core/DateTime.h"
#include "events/missions/MissionType.h"

class EraAndStableData;
class RBEPointMethodsDataRaw;
struct Color;

// One way to earn points in a contest, such as winning matches or opening loot.
class RBEPointMethodData {
public:
    void Populate(const RBEPointMethodsDataRaw& raw); // both throw for a number or date that cannot be read
    void Populate(const Record& record);

    bool IsForLeague(int league) const;
    bool IsActiveForCSS() const { return FindOpenWindow().has_value(); }
    int GetStartTimestampForCSS() const; // of the window that is open now; 0 when none is
    std::string GetCSSID() const;        // the era or stable that it is tied to; may be empty

    // Texts for the player.
    std::string CompletionConditionDisplay() const;
    std::string CompletionTypeDisplay1() { return ParseCompletionType(CompletionType1); }
    std::string CompletionTypeDisplay2() { return ParseCompletionType(CompletionType2); }
    std::string ParseCompletionType(std::string_view target);
    static std::string GetSSClassName(std::string_view color); // "Red"

    static std::string ColorToHex(const Color& color);
    static std::string ColorHexTag(const Color& color) { return "<color=#" + ColorToHex(color) + ">"; }
    static Color HexToColor(std::string_view digits); // opaque
    static Color GetRGB(std::string_view color);      // black for an unknown name

    std::string ID, PointType;                    // the same
    std::string PointTypeDescription, DescDetail; // text keys
    std::string DeepLink, DeepLinkTournamentID;
    bool IsHidden = false;
    int PriorityOrder = 0;

    // The task.
    std::string CompletionCondition;
    MissionType CompletionType = MissionType::Victory;
    std::string CompletionType1, CompletionType2; // its targets: "difficulty:hard", or the id of an item
    Ptr<EraAndStableData> eraAndStableData;       // of the "group" target that was shown last
    int CompletionCount = 0, CompletionProgress = 0;
    int FiniteCompletionCount = 0; // how often it pays; 0: without limit
    int Score = 0;

    // For whom and when. A league of 0 is no bound, and a window that ends when it starts is always open.
    int MinLeague = 0, MaxLeague = 0;
    DateTime StartTime, EndTime;
    List<DateTime> RewardSchedules; // start, end, start, end, ...; they take the place of the two above
    List<int> ScheduleScores;

private:
    void ReadSchedules(std::string_view windows, std::string_view scores);
    std::optional<DateTime> FindOpenWindow() const; // its start
    std::string NameOfGroup(std::string_view id);
};

class RBEPointMethodDataManager : public DataManager<RBEPointMethodData> {
    BINARY_TABLE_MANAGER(RBEPointMethodDataManager)
};
