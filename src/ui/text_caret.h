// The blinking caret of a text field. Views add it when the field gets the keyboard, move it after every
// change of the text, and remove it when the keyboard goes.
#pragma once

#include "engine/text_field.h"

void addPointer(engine::TextField& field);
void updatePointer(engine::TextField& field);
void removePointer(engine::TextField& field);
// Behind the last character, in the field's own points.
engine::Vec2 calculatePointerPos(const engine::TextField& field);
