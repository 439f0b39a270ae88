#pragma once

#include "engine/document/menu/ITreeNode.h"

class QXmlStreamReader;

// An entry of a menu that is written as XML (".QMX").
class XmlMenuItem : public ITreeNode
{
public:
    // The first entries of the menu; empty when the text is no such XML.
    static TreeNodeList read(const QString &xml);

    XmlMenuItem(QXmlStreamReader &reader, int depth); // from an element MenuItem, with all below it

    QString getTitle() const override { return m_strLabel; }
    TreeNodeList getChildNodeList() const override { return m_childList; }
    bool hasChildNode() const override { return m_bHasChild; }
    QString key() const { return m_strKey; }
    QString clientSideOnClick() const { return m_strOnClick; } // a script
    bool isHeading() const { return m_bHeading; }

private:
    static TreeNodeList readGroup(QXmlStreamReader &reader, int depth);

    QString m_strLabel;
    QString m_strKey;
    QString m_strOnClick;
    bool m_bHasChild;
    bool m_bHeading; // on the first level, and it can be clicked
    TreeNodeList m_childList;
};
