/*
 * Writes a service call: names and parameters, then the nodes to send and those to receive, then
 * the cookies if the version has them. Nodes form trees that are written depth first, and their
 * format, value type and component version decide which fields appear.
 */
#include "samples/writer/StructData.h"

namespace sample {

namespace {

void writeEntries(Archive &archive, const Entries &entries)
{
    archive.int32(int(entries.size()));
    for (const auto &[key, value] : entries)
        archive.value(key).value(value);
}

void writeNodes(Archive &archive, const QList<DataNode> &nodes)
{
    archive.int32(int(nodes.size()));
    for (const DataNode &node : nodes) {
        // The format is stored for top-level nodes only; children are written without it and so
        // must share their parent's.
        archive.int32(node.format);
        node.write(archive);
    }
}

} // namespace

void DataNode::write(Archive &archive) const
{
    static const QMap<Format, QString> components{{Json, "JsonDataNode"}, {Xml, "XmlDataNode"}, {Text, "TextDataNode"}};
    // Bytes has no entry in the map, but its version plays no part: the test for the tag accepts
    // Bytes before it looks at the version.
    const int version = archive.version(components[format]);
    archive.text(name);
    if (format != Text) {
        archive.int32(valueType).int32(dataType);
        if (format == Bytes)
            archive.int32(length);
        // A Json list writes no children, not even a count, while an Xml or Bytes list does.
        const bool holdsNodes = valueType == Group || valueType == Records || (format != Json && valueType == List);
        if (holdsNodes) {
            archive.int32(int(children.size()));
            for (const DataNode &child : children)
                child.write(archive);
        }
    }
    archive.text(variable);
    if (format == Bytes || (format != Xml && version == 2))
        archive.text(tag);
    if (format == Xml && version >= 2)
        writeEntries(archive, attributes);
    if (format == Xml && version >= 3 && valueType == List)
        writeEntries(archive, conditions);
}

void ServiceCall::write(Archive &archive) const
{
    archive.text(name).text(regNum).text(function).int32(int(parameters.size()));
    for (const auto &[parameter, value] : parameters)
        archive.text(parameter).text(value).boolean(false);
    writeNodes(archive, send);
    writeNodes(archive, receive);
    if (archive.version("_StructDataObject") < 2)
        return;
    writeEntries(archive, sendCookies);
    writeEntries(archive, receiveCookies);
}

} // namespace sample
