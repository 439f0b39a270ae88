#pragma once

#include <QSaveFile>

namespace plat {

// Takes the place of the old file at once or not at all, also on a full disk: there Qt's own class forgets what is
// still in its buffer, and puts half a file in place of the old one.
class SaveFile : public QSaveFile
{
public:
    using QSaveFile::QSaveFile;
    [[nodiscard]] bool commit() { return flush() && QSaveFile::commit(); }
};

} // namespace plat
