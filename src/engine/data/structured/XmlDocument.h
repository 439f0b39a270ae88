#pragma once

#include <QList>
#include <QString>

#include <memory>

struct _xmlDoc;
struct _xmlNode;

// An element or a text in an XmlDocument, which must live as long.
class XmlNode
{
public:
    XmlNode(_xmlNode *node = nullptr) : m_node(node) {}

    explicit operator bool() const { return m_node != nullptr; }
    bool isElement() const;
    QString name() const;                               // with its prefix; "" for a text
    QString text() const;                               // all texts inside it
    QString attribute(const QString &name) const;       // null: it has none of that name
    QList<XmlNode> children() const;                    // elements and texts
    XmlNode firstChild(const QString &name) const;      // element of that name
    QList<XmlNode> elements(const QString &name) const; // right inside it

private:
    _xmlNode *m_node;
};

// XML that has been read. Texts of blanks alone are left out, and nothing is fetched from elsewhere.
class XmlDocument
{
public:
    static std::shared_ptr<XmlDocument> parse(const QString &text); // nullptr: no well-formed XML
    // Texts for the characters that HTML names, such as "&lt;", "&nbsp;" and "&#44032;".
    static QString withoutEntities(const QString &html);

    ~XmlDocument();
    Q_DISABLE_COPY(XmlDocument)

    XmlNode root() const;
    QList<XmlNode> find(const QByteArray &xpath) const;

private:
    explicit XmlDocument(_xmlDoc *document) : m_document(document) {}

    _xmlDoc *m_document;
};
