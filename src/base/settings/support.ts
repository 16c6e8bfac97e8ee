/** Support contacts of the demo school. A real deployment replaces them. */
export const support = {
  address: ['Morning Bell Support', 'Demo School', '1 Example Road', 'Demo Nagar 000000'],
  email: 'support@morning-bell.example',
  tollFreePhone: '1800 000 0000',
  lines: [
    { region: 'North and East India', phone: '+91 00000 00001', hours: 'Monday to Saturday, 8 am to 6 pm' },
    { region: 'South and West India', phone: '+91 00000 00002', hours: 'Monday to Saturday, 8 am to 6 pm' },
  ],
}
