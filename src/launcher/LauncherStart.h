#pragma once

// Gives the engine what this library shows to forms: the list from which the user picks a file.
void startLauncher();
