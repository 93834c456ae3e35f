#pragma once
#include <random>
#include <string>
#include <vector>

namespace BattleServer {

class Die {
public:
    explicit Die(unsigned seed) : m_numbers(seed) {}
    int Below(int count) { return count > 0 ? int(m_numbers() % unsigned(count)) : 0; }
    int Pick(const std::vector<int>& weights); // a place; 0 when nothing has any weight
    template <class T>
    void Shuffle(std::vector<T>& list)
    {
        for (size_t i = list.size(); i > 1; --i) std::swap(list[i - 1], list[size_t(Below(int(i)))]);
    }

private:
    std::mt19937 m_numbers;
};

// Three dice from one seed, so that a change to one leaves the others alone.
class Dice {
public:
    explicit Dice(unsigned seed) : falling(seed), fight(seed ^ 0x5bd1e995u), opponents(seed ^ 0x27d4eb2fu) {}
    // A roll of the fight. Its name lets a test force it: a name in `forced` comes true once.
    bool Chance(std::string_view name, double percent);

    Die falling, fight, opponents;
    std::vector<std::string> forced;
};

} // namespace BattleServer
