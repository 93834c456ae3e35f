#include "ui/tweens/TweenSequencer.h"

#include "ui/tweens/UITweenController.h"

DESCRIBE(TweenSequencer) { FIELDS(TweenSequence) }
