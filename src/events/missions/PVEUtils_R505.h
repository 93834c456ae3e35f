#pragma once

class Book_R46;
class Chapter_R46;

// Questions about the stages of grand tours.
class PVEUtils_R505 {
public:
    static bool IsIncoming(const Chapter_R46& stage); // it has not begun
    static bool IsExpired(const Chapter_R46& stage);
    static bool TourIsStillInAvailableStateBeforeTournamentRoundsStart(const Book_R46& book); // anybody may still enter
};
