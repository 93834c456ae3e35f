#pragma once
#include "engine/core/Ref.h"

#include <string>

class Animator;

// A kind of move, as the tables list them, and what it sets off.
struct MoveKind {
    const char *row, *trigger;
    bool movesRing;
    int submissionStart;                                  // standing, in a corner, on the ground; -1 for other moves
    static const MoveKind* Find(const std::string& move); // none when no list has it
    static const MoveKind kAny;                           // a move that no list names is still a move
};

void SetComboVariation(Animator& animator, float variation);
void SetIndex(Animator& animator, const char* floatName, const char* intName, int value); // many parameters have a twin of the other kind
void SetSizeLayer(Animator& animator, int own, int other); // of the two body sizes; two of medium size need none

// Everybody who plays a move together: in a battle, or in a preview of moves.
struct MoveActors {
    Ref<Animator> attacker, defender; // always there
    Ref<Animator> partner, rig, ring; // may be none

    bool Know(const std::string& move) const; // by its own name, without a kind
    void Play(const MoveKind& kind, int index) const;
    void Play(const std::string& move, float variation, bool isZombie) const; // who lies gets up instead
};
