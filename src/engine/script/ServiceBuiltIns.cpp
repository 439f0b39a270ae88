#include "engine/script/BuiltIns.h"

namespace {

// Other apps, contacts, messages and outside services.
const BuiltIns s_builtIns{
    {19, "ShellExecute", 120},       {68, "MailService", 1411},       {85, "ContactSearch", 0},
    {87, "ContactInsert", 0},        {88, "WebServiceRequest", 800},  {92, "CreateAnnotation", 809},
    {93, "MapGeoPoint", 810},        {98, "SMSService", 0},           {99, "KakaotalkService", 0},
    {100, "YoutubeVideoUrl", 820},   {101, "OpenAuthorization", 821}, {102, "CreateRoute", 827},
    {104, "StoreMove", 0},           {105, "GPSSetting", 185},        {106, "MockLocations", 0},
    {116, "ZorelShellExecute", 193}, {117, "GPSSetting", 194},        {308, "MMSFileUpload", 0},
    {309, "FolderAuthority", 0},     {314, "FirebaseAddUser", 0},
};

} // namespace
