#pragma once

#include <QString>

class CArchiveX;

// What single actions of an action button need to know. "Variable" stands for the variable name of a widget.

struct URLLinkInfo
{
    enum LinkType { Constant, IOS };
    int linkType = Constant; // any other number: no address
    QString constURL = "";
    QString windowURL = "";
    QString androidURL = "";
    QString iOSURL = "";
    void serialize(CArchiveX &archive);
};

struct ShareButtonInfo
{
    QString title = "";
    QString message = "";
    QString imagePath = "";
    void serialize(CArchiveX &archive);
};

struct PostalButtonInfo
{
    QString PostalCode = ""; // variables that take the address found
    QString Address = "";
    QString ExtraAddress = "";
    void serialize(CArchiveX &archive);
};

struct ContactButtonInfo
{
    QString DisplayName = ""; // variables that take the contact chosen
    QString PhoneNumber = "";
    void serialize(CArchiveX &archive);
};

struct ReportButtonInfo
{
    QString FileName = "";
    bool isPreView = false;
    void serialize(CArchiveX &archive);
};
