#pragma once
#include "localserver/Call.h"

// What the player has done. The answer that sees it tells it once; missions, contests and quests count what their tables ask for.
//
//     Did(call, {"win", {"difficulty:hard"}});
struct Deed {
    std::string what;                      // as the tables call it: "win", "levelSS", "openItem"
    std::vector<std::string> targets = {}; // to which a row may be limited
    int64_t times = 1;

    // By the columns "CompletionCondition", "CompletionType1" and "CompletionType2".
    bool Fits(const Value& row) const;
};

// Sends the news of all who count it, so it comes after the answer's own message.
void Did(Call& call, const Deed& deed);

// All that a match is, by its result: fought, perhaps won, with rows of four and five.
void DidMatch(Call& call, const Value& result, const std::vector<std::string>& targets);

// What the answer has brought or cost him, once all of it is known.
void DidEarn(Call& call);

// Whether the player can still do it so often: at the top, there is nothing left to train. Nobody is asked for what he can't do.
bool CanStillDo(const Call& call, const std::string& what, int64_t times);
