#pragma once

// The classes of this library that forms name by number, and the level meter for scripts.
void registerSpeechClasses();
