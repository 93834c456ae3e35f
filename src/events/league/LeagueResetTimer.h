#pragma once
#include "engine/core/Ref.h"

#include <cstdint>

class Text;

// Counts down to the end of the league's day or month. When that has passed it asks for the next one, again after a while, and in the
// end offers to load the game anew.
class LeagueResetTimer {
public:
    // How often the league has been asked in a row, and when last. It is kept with the league, since pages come and go.
    struct Asked {
        int& last;
        int& times;
    };

    void OnFrame(int64_t end, Asked asked, const Ref<Text>& label); // `end`: Unix seconds
    void Restart();                                                 // the league has answered, with or without news

private:
    void AskForNext(Asked asked);

    int64_t m_nextLook = 0;    // Unix seconds: a pause doesn't count frames
    bool isApiCalling = false; // the league is asked, or the player
};
