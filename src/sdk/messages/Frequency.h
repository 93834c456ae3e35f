#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/List.h"
#include "engine/core/Value.h"

ENUM(FrequencyOperator, AND = 0, OR)
ENUM(FrequencyUnit, TOTAL = 0, SESSION, SECOND, MINUTE, HOUR, DAY, WEEK, MONTH)

// "At most 2 times in 3 days."
struct FrequencyOption {
    int impressions = 0;
    FrequencyUnit unit = FrequencyUnit::TOTAL;
    int period = 0;
    bool operator==(const FrequencyOption&) const = default;
};

// The time in which such an option counts. It begins with the first impression after the last one has ended.
struct FrequencyWindow {
    FrequencyOption option;
    DateTime start, end; // not set: never begun
    int impressions = 0;
};

// How often something may be shown, and how often it was. Counts per session begin anew with each start.
//
//     Frequency often = Frequency::Read(message);
//     if (often.CanDisplay(now)) { ...; often.AddImpression(now); }
class Frequency {
public:
    Frequency() = default;
    explicit Frequency(List<FrequencyOption> options, FrequencyOperator op = FrequencyOperator::AND);
    static Frequency Read(const Value& item); // "freqOperator", "freqOptions"; throws ArgumentError for an option that is none

    void AddImpression(DateTime now);
    bool CanDisplay(DateTime now) const;
    List<FrequencyUnit> UnitsUnfulfilled(DateTime now) const;

    // What was kept of an earlier rule counts for those options that this one still has.
    void MergeState(const Frequency& earlier);
    Value WriteState() const;
    void ReadState(const Value& kept) { MergeState(FromState(kept)); }
    static Frequency FromState(const Value& kept); // counts alone, to be merged into a rule

private:
    bool Allows(const FrequencyOption& option, DateTime now) const;

    List<FrequencyOption> m_options;
    FrequencyOperator m_operator = FrequencyOperator::AND;
    int m_total = 0, m_session = 0;
    List<FrequencyWindow> m_windows; // for each option with a time
};
