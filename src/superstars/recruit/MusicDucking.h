#pragma once

// Celebrations have music of their own. Meanwhile that of the screens is quiet.
struct MusicDucking {
    static void Lower(float seconds); // from full volume to none in that time
    static void Restore(float seconds);
};
