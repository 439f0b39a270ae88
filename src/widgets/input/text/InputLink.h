#pragma once

#include "engine/roles/KeyboardField.h"

class Input;

// What the text of an input leads to: a call, a message, a place on the map, a web page.
namespace InputLink {

void run(Input &input, KeyboardField::Button action);
void executeLink(Input &input); // runs the action that the input's record names, or offers a choice of actions

} // namespace InputLink
