#pragma once

#include "samples/writer/ScriptTables.h"

namespace sample {

// The script of a form or the global script of an app, in the readable language of README.md.
struct Script
{
    QString text;
    int version = 10;
    bool oneBased = false;  // positions in texts and arrays count from 1
    bool keepsText = false; // the file holds the text as well
    QString shared{};       // follows the text: what the helpers of Layout.h have added

    // The widgets that the text may name, with their script indexes.
    ScriptTables tables(const QMap<QString, int> &widgets = {}) const;
    void write(Archive &archive, const ScriptTables &tables) const;
    QByteArray globalFile() const; // "ZADUV.IVU"
};

} // namespace sample
