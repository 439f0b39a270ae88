/*
 * Builds menu entries from XML in one pass. read() looks for the first MenuGroup directly inside a
 * MenuData; from there readGroup() and the constructor call each other down the tree, each leaving
 * the reader at the end of its own element.
 */
#include "engine/document/menu/XmlMenuItem.h"

#include <QXmlStreamReader>

TreeNodeList XmlMenuItem::read(const QString &xml)
{
    QXmlStreamReader reader(xml);
    TreeNodeList items;
    bool isFound = false;
    QStringList above; // the elements around this place
    while (!reader.atEnd()) {
        const auto token = reader.readNext();
        if (token == QXmlStreamReader::EndElement) {
            // Stays in balance because readGroup() consumes the end of its MenuGroup, which was
            // not put on this list either.
            above.removeLast();
        } else if (token == QXmlStreamReader::StartElement) {
            if (!isFound && reader.name() == u"MenuGroup" && above.value(above.size() - 1) == "MenuData") {
                items = readGroup(reader, 1);
                isFound = true;
            } else {
                above << reader.name().toString();
            }
        }
    }
    // An error anywhere, also behind the menu, drops all entries.
    return reader.hasError() ? TreeNodeList() : items;
}

TreeNodeList XmlMenuItem::readGroup(QXmlStreamReader &reader, int depth)
{
    constexpr int mostDepth = 200; // so that a damaged file cannot use up the stack
    // After the error, readNextStartElement() answers false, so all levels return.
    if (depth > mostDepth)
        reader.raiseError();
    TreeNodeList items;
    while (reader.readNextStartElement()) {
        if (reader.name() == u"MenuItem")
            items.push_back(std::make_shared<XmlMenuItem>(reader, depth));
        else
            reader.skipCurrentElement();
    }
    return items;
}

XmlMenuItem::XmlMenuItem(QXmlStreamReader &reader, int depth)
{
    const QXmlStreamAttributes attributes = reader.attributes();
    m_strLabel = attributes.value("Label").toString();
    m_strKey = attributes.value("Key").toString();
    // Taken from the attribute and not from the children that are read below.
    m_bHasChild = attributes.value("HasChild") == u"true";
    m_strOnClick = attributes.value("ClientSideOnClick").toString();
    m_bHeading = attributes.hasAttribute("ClientSideOnClick") && attributes.value("LV") == u"1";
    // A missing or unreadable level counts as 0.
    setLevel(attributes.value("LV").toInt());
    while (reader.readNextStartElement()) {
        if (reader.name() == u"MenuGroup") {
            const TreeNodeList group = readGroup(reader, depth + 1);
            m_childList.insert(m_childList.end(), group.begin(), group.end());
        } else {
            reader.skipCurrentElement();
        }
    }
}
