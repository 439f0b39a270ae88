#pragma once

// The classes of this library that forms name by number, and the file server of scripts.
void registerPictureClasses();
