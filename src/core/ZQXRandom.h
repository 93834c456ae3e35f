#pragma once

// The dice that many rules of the game share.
class ZQXRandom {
public:
    static float GetValue();               // 0 up to, but not, 1
    static int GetValue(int min, int max); // both included
    static float GetValue(float min, float max);
    static int GetRandomIndex(int count);
    static int RandomRange(int min, int max); // both included
};
