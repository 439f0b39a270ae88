/*
 * Has ScriptParser turn a script into tables and writes these with their flags, followed by the
 * text if it is kept; the global file is the same in gzip form.
 */
#include "samples/writer/Script.h"

#include "samples/writer/Form.h"
#include "samples/writer/ScriptParser.h"

namespace sample {

ScriptTables Script::tables(const QMap<QString, int> &widgets) const
{
    // The line break keeps a comment on the last line of the text from swallowing the shared part.
    return ScriptParser(text + '\n' + shared, widgets).parse();
}

void Script::write(Archive &archive, const ScriptTables &tables) const
{
    enum Option { HasTables = 0x1, HasText = 0x2, OneBased = 0x10 };
    archive.int32(version).int32(HasTables | (keepsText ? HasText : 0) | (oneBased ? OneBased : 0));
    tables.write(archive, version);
    archive.int32(0);
    if (keepsText && version >= 9)
        archive.longText(text);
    else if (keepsText)
        archive.text(text);
}

QByteArray Script::globalFile() const
{
    Archive archive({{"__Encoding", 1}});
    write(archive, tables());
    return gzip(archive.body());
}

} // namespace sample
