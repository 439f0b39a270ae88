#include "engine/data/structured/XmlDocument.h"

#include <QRegularExpression>

#include <libxml/HTMLparser.h>
#include <libxml/parser.h>
#include <libxml/xpath.h>

#include <limits>

namespace {

const xmlChar *xmlText(const QByteArray &text)
{
    return reinterpret_cast<const xmlChar *>(text.constData());
}

QString taken(xmlChar *text)
{
    const std::unique_ptr<xmlChar, decltype(xmlFree)> owner(text, xmlFree);
    return text ? QString::fromUtf8(reinterpret_cast<const char *>(text)) : QString();
}

} // namespace

bool XmlNode::isElement() const
{
    return m_node && m_node->type == XML_ELEMENT_NODE;
}

QString XmlNode::name() const
{
    if (!isElement())
        return "";
    const QString name = QString::fromUtf8(reinterpret_cast<const char *>(m_node->name));
    const xmlChar *prefix = m_node->ns ? m_node->ns->prefix : nullptr;
    return prefix ? QString::fromUtf8(reinterpret_cast<const char *>(prefix)) + ':' + name : name;
}

QString XmlNode::text() const
{
    const QString text = m_node ? taken(xmlNodeGetContent(m_node)) : QString();
    return text.isNull() ? "" : text;
}

QString XmlNode::attribute(const QString &name) const
{
    if (!isElement())
        return {};
    const QByteArray prefix = name.section(u':', 0, -2).toUtf8();
    const xmlNs *space = prefix.isEmpty() ? nullptr : xmlSearchNs(m_node->doc, m_node, xmlText(prefix));
    return taken(space ? xmlGetNsProp(m_node, xmlText(name.section(u':', -1).toUtf8()), space->href)
                       : xmlGetProp(m_node, xmlText(name.toUtf8())));
}

QList<XmlNode> XmlNode::children() const
{
    QList<XmlNode> nodes;
    for (xmlNode *node = isElement() ? m_node->children : nullptr; node; node = node->next)
        if (node->type == XML_ELEMENT_NODE || node->type == XML_TEXT_NODE || node->type == XML_CDATA_SECTION_NODE)
            nodes.append(node);
    return nodes;
}

XmlNode XmlNode::firstChild(const QString &name) const
{
    return elements(name).value(0);
}

QList<XmlNode> XmlNode::elements(const QString &name) const
{
    QList<XmlNode> nodes = children();
    nodes.removeIf([&](const XmlNode &node) { return !node.isElement() || node.name() != name; });
    return nodes;
}

std::shared_ptr<XmlDocument> XmlDocument::parse(const QString &text)
{
    const QByteArray bytes = text.toUtf8();
    if (bytes.size() > std::numeric_limits<int>::max())
        return nullptr;
    // The encoding that the text names was that of its bytes on the way here.
    constexpr int options = XML_PARSE_NOBLANKS | XML_PARSE_NOCDATA | XML_PARSE_NONET | XML_PARSE_NOERROR |
                            XML_PARSE_NOWARNING | XML_PARSE_IGNORE_ENC;
    xmlDoc *document = xmlReadMemory(bytes.constData(), int(bytes.size()), nullptr, "UTF-8", options);
    if (!document)
        return nullptr;
    const std::shared_ptr<XmlDocument> result(new XmlDocument(document));
    // A few entities that name each other can stand for gigabytes of text, and no service needs them.
    return document->intSubset && document->intSubset->entities ? nullptr : result;
}

QString XmlDocument::withoutEntities(const QString &html)
{
    static const QRegularExpression s_entity("&(?:#([0-9]{1,7})|#[xX]([0-9A-Fa-f]{1,6})|([A-Za-z][A-Za-z0-9]*));");
    QString text;
    qsizetype end = 0;
    for (auto matches = s_entity.globalMatch(html); matches.hasNext();) {
        const QRegularExpressionMatch match = matches.next();
        uint code = 0;
        if (match.hasCaptured(3)) {
            const htmlEntityDesc *entity = htmlEntityLookup(xmlText(match.captured(3).toLatin1()));
            code = match.captured(3) == "apos" ? '\'' : entity ? entity->value : 0;
        } else {
            code = match.hasCaptured(1) ? match.captured(1).toUInt() : match.captured(2).toUInt(nullptr, 16);
        }
        if (!code || code > QChar::LastValidCodePoint || QChar::isSurrogate(code))
            continue;
        text += html.mid(end, match.capturedStart() - end);
        text += QChar::fromUcs4(code);
        end = match.capturedEnd();
    }
    return text + html.mid(end);
}

XmlDocument::~XmlDocument()
{
    xmlFreeDoc(m_document);
}

XmlNode XmlDocument::root() const
{
    return xmlDocGetRootElement(m_document);
}

QList<XmlNode> XmlDocument::find(const QByteArray &xpath) const
{
    QList<XmlNode> nodes;
    const std::unique_ptr<xmlXPathContext, decltype(&xmlXPathFreeContext)> context(xmlXPathNewContext(m_document),
                                                                                   xmlXPathFreeContext);
    const std::unique_ptr<xmlXPathObject, decltype(&xmlXPathFreeObject)> result(
        xmlXPathEvalExpression(xmlText(xpath), context.get()), xmlXPathFreeObject);
    const xmlNodeSet *found = result ? result->nodesetval : nullptr;
    for (int i = 0; found && i < found->nodeNr; ++i)
        nodes.append(found->nodeTab[i]);
    return nodes;
}
