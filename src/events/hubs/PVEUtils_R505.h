#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <string>

class Book_R46;
class Chapter_R46;
struct Color;

// Questions about grand tournaments and their rounds. A round is a chapter of the book.
class PVEUtils_R505 {
public:
    static bool IsIncoming(const Chapter_R46& round); // it has not begun
    static bool IsStarted(const Chapter_R46& round) { return !IsIncoming(round); }
    static bool IsExpired(const Chapter_R46& round);
    static Color GetGrandTourStateTextColor(const Chapter_R46& round);
    static bool TourIsStillInAvailableStateBeforeTournamentRoundsStart(const Book_R46& book); // anybody may still enter
    static bool IsEnterable(const Book_R46& book);                                            // this player may

    static List<Ptr<Book_R46>> GetActiveGrandTourBook();
    static List<Ptr<Book_R46>> GetAllGrandTourBookYetToExpired(); // also those that are to come

    // The player is told once that there is a place to register. `bookId`: as in the table of chapters.
    static std::string TourRegisteredPopupPrefValueFormat(std::string_view bookId);
    static bool NeedOpenTourRegisterAgain(std::string_view bookId);
};
