#pragma once

// Gives the engine the screens of this library: forms open with them.
void startHost();
