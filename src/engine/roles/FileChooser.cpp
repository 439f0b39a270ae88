#include "engine/roles/FileChooser.h"

namespace {
FileChooser *s_pChooser = nullptr;
}

FileChooser *FileChooser::sharedInstance()
{
    return s_pChooser;
}

void FileChooser::setSharedInstance(FileChooser *chooser)
{
    s_pChooser = chooser;
}
