#pragma once
#include "superstars/figures/FightPose.h"

#include <string>
#include <string_view>
#include <utility>
#include <vector>

class Value;

// What two superstars do with each other, and the referee beside them: keys over time for each. They stand in
// content/fight.json.
class FightMove {
public:
    enum Role { Attacker, Defender, Referee, Partner }; // who joins the attacker

    static const FightMove* Find(std::string_view name); // none for unknown ones
    // The move that is shown for a name of the tables, such as the animation of a superstar's finisher. Always the same.
    static std::string NameFor(std::string_view animation);

    // A hand that holds the other one follows his joints. `height`: of the own figure.
    FightPose At(Role role, float time, const FightJoints* other = nullptr, float height = 1) const;
    bool Has(Role role) const { return !m_keys[role].empty(); }
    bool IsAttackerInFront(float time) const;
    // When he falls onto the mat, and when he gets up again; both 0 if he never lies there.
    std::pair<float, float> LyingTimes(Role role) const;

    struct Shot {
        float x = 0, y = 205, zoom = 1; // what the middle of the picture shows
    };
    Shot ShotAt(float time) const;
    std::vector<float> ShotTimes() const; // between them it moves smoothly

    struct Hit {
        float time;
        float shake;    // in pixels
        std::string on; // "head", "body" or "mat"
    };
    float length = 1;
    bool loops = false;
    bool isIdle = false;              // the beaten stand bent in it
    bool isAfterCut = false;          // the picture changes with it: nobody sees how they come to stand there
    FightMood mood = FightMood::Calm; // of the attacker, unless a clip says otherwise
    std::vector<Hit> hits;

    // What the attacker holds, and then throws.
    struct Prop {
        std::string picture; // empty for none
        Vector2 size, grip;  // where its middle lies, seen from the hands
        float from = 0, thrown = 0, landed = 0, to = 0;
        Vector2 place;      // where it lands
        bool turns = false; // with the forearm
    };
    Prop prop;

private:
    enum class Ease { Smooth, In, Out, Linear };
    struct Key {
        float time = 0;
        FightPose pose;
        Ease ease = Ease::Smooth;
        int nearOn = -1, farOn = -1; // joints of the other
        bool front = false;
    };
    struct Place { // between two keys
        const Key &from, &to;
        float t;
    };
    struct ShotKey {
        float time;
        Shot shot;
    };
    static FightMove Read(std::string_view name, const Value& from);
    static std::vector<Key> ReadKeys(const Value& from, const Value& poses);
    static void Overlay(const Value& from, Key& key);
    static float Eased(float t, Ease ease);
    Place PlaceAt(Role role, float time) const;

    std::vector<Key> m_keys[4];
    std::vector<ShotKey> m_shots;
};
