CREATE TABLE INSPECTIONS (NO INTEGER PRIMARY KEY, HIVE TEXT, NOTE TEXT, PHOTO TEXT, THUMB BLOB);
INSERT INTO INSPECTIONS VALUES (1, 'Apple tree', '{"Type" : "0", "RTFTextData" : "Calm and strong.
The \"blue\" queen is laying well."}', '', NULL);
